/*
 * Prices delivery for the goods of one shop and turns freight templates into the forms that pages
 * show and send. `freightCents` groups the pieces by template and adds up one price per group,
 * while goods without a template share a flat fee. Amounts are stored in yuan but calculated in
 * cents. `readTemplate` guards what the pricing relies on: a known way of charging, at least one
 * row, and no negative numbers.
 */
import type { ProvinceInfo, SentTemplate } from '@/api/goods/seller/goodsFreightTemplate'
import { cents, ids, refuse } from '../../../core'
import type { World } from '../../../world'
import { regionName, regionOf } from '../../address/regions'
import { storeOf } from '../../goods/find'
import type { Goods, Product } from '../../goods/records'
import type { FreightTemplate, PriceRow } from './records'

const CHARGE_TYPES: Record<number, string> = { 1: '按件', 2: '按重量', 3: '按体积' }

export interface Piece {
  goods: Goods
  product?: Product
  number: number
}

/**
 * An id whose template no longer exists gives `undefined` as well, and the goods then falls back
 * to the flat fee.
 */
const templateOf = (world: World, { freightTemplateId }: Goods) =>
  freightTemplateId ? world.freightTemplates.find((one) => one.freightTemplateId === freightTemplateId) : undefined

function measure(chargeType: number, product?: Product) {
  // A piece without a product, or without measurements, counts as 1 kilogram and 10 * 10 * 10 =
  // 1000 cubic centimetres.
  const { weight = 1, length = 10, width = 10, height = 10 } = product ?? {}
  return [1, weight, length * width * height][chargeType - 1]
}

function byTemplate({ chargeType, rows }: FreightTemplate, pieces: Piece[], cityCode: string) {
  // The nationwide row lists no cities, so it is never found by the search and serves as the
  // fallback, also for an empty `cityCode`.
  const row = rows.find(({ cityCodes }) => cityCodes.includes(cityCode)) ?? rows[0]
  const count = pieces.reduce((sum, { number }) => sum + number, 0)
  // The limit counts pieces even if the template charges by weight or volume.
  if (row.satisfyFreeFreightLimit && count >= row.satisfyFreeFreightLimit) return 0
  const amount = pieces.reduce((sum, { product, number }) => sum + measure(chargeType, product) * number, 0)
  // Quantities go through `cents` too, which keeps both sides of the division on the same scale.
  // With a base of 1 kg for 15 and 4 for each further kg, 2.5 kg leaves 150 beyond, rounded up to
  // 2 steps: 15 + 2 * 4 = 23 yuan. An `addNumber` of 0 means no surcharge and must not reach the
  // division.
  const beyond = Math.max(0, cents(amount) - cents(row.baseNumber))
  return cents(row.basePrice) + (row.addNumber ? Math.ceil(beyond / cents(row.addNumber)) * cents(row.addPrice) : 0)
}

/** Fee without a template: the goods' own fee for each piece, or the shop's fee once, higher for remote provinces. */
function flatFees(world: World, pieces: Piece[], cityCode: string) {
  const fixed = pieces.reduce((sum, { goods, number }) => sum + cents(goods.freightFee ?? 0) * number, 0)
  // A fee of 0 is a fee of its own, meaning free delivery; only an undefined one brings in the
  // shop's fee. Two pieces at 5 each plus goods without a fee, from a shop charging 10, cost 10 +
  // 10 = 20 yuan, or 32 to a remote province.
  const plain = pieces.find(({ goods }) => goods.freightFee === undefined)
  if (!plain) return fixed
  return fixed + cents(storeOf(world, plain.goods.storeId)!.expressFee + (/^CN0(21|29|31)/.test(cityCode) ? 12 : 0))
}

/** Returns the freight for one shop's goods to a city, in cents. Goods with the same template are priced together. */
export function freightCents(world: World, pieces: Piece[], cityCode = '') {
  const sent = pieces.filter(({ goods }) => goods.isVirtualGoods === 1)
  // Goods without a template share the entry `undefined`, so the shop's fee is charged once for
  // all of them.
  const templates = new Set(sent.map(({ goods }) => templateOf(world, goods)))
  return [...templates].reduce((sum, template) => {
    const own = sent.filter(({ goods }) => templateOf(world, goods) === template)
    return sum + (template ? byTemplate(template, own, cityCode) : flatFees(world, own, cityCode))
  }, 0)
}

export function byProvince(cityCodes: string[]): ProvinceInfo[] {
  // The codes must exist, as an unknown one has no parent to read. `cities` drops such codes
  // before a template is saved.
  const provinceOf = (code: string) => regionOf(code)!.parentCode
  return [...new Set(cityCodes.map(provinceOf))].map((provinceCode) => {
    const own = cityCodes.filter((code) => provinceOf(code) === provinceCode)
    return {
      provinceCode,
      provinceName: regionName(provinceCode),
      cityCode: own.join('、'),
      cityName: own.map((code) => regionName(code)).join('、'),
    }
  })
}

/** Returns the places to which a goods is not delivered. If it has a template, only the template decides. */
export function forbiddenPlaces(world: World, goods: Goods) {
  const template = templateOf(world, goods)
  return template ? byProvince(template.forbidCityCodes) : goods.forbidProvinceInfoList
}

export const templateRow = ({ freightTemplateId, templateName, chargeType }: FreightTemplate) => ({
  freightTemplateId,
  templateName,
  chargeType,
  chargeTypeValue: CHARGE_TYPES[chargeType],
})

const cities = (codes: unknown) => ids(codes).filter((code) => regionOf(code)?.regionLevel === 2)
/**
 * Empty text counts as 0, while a missing field, a negative number or other text is refused.
 */
const amount = (sent: unknown) => (Number(sent) >= 0 ? Number(sent) : refuse(255, '运费设置不正确'))

export function readTemplate(sent: Record<keyof SentTemplate, string>) {
  if (!sent.templateName?.trim()) refuse(255, '请填写模板名称')
  if (!CHARGE_TYPES[Number(sent.chargeType)]) refuse(255, '请选择计费方式')
  const rows = (JSON.parse(sent.freightExtendList) as Record<string, unknown>[]).map((row): PriceRow => ({
    cityCodes: cities(row.cityCode),
    baseNumber: amount(row.baseNumber),
    basePrice: amount(row.basePrice),
    addNumber: amount(row.addNumber),
    addPrice: amount(row.addPrice),
    satisfyFreeFreightLimit: amount(row.satisfyFreeFreightLimit) || null,
  }))
  // Pricing falls back to `rows[0]`, so a template without rows could not be used. The order of
  // the rows is kept as sent, the nationwide one first.
  if (!rows.length) refuse(255, '请设置全国运费')
  const { templateName, chargeType, forbidCityCode } = sent
  return { templateName, chargeType: Number(chargeType), rows, forbidCityCodes: cities(forbidCityCode) }
}
