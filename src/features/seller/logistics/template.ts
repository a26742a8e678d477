/*
 * Turns a saved freight template into an editable form and the form back into a request, with the
 * cleaning and checking of numbers in between. The first price entry is the nationwide one and the
 * others are region rows; formOf and bodyOf both rely on that order. priceFields decides which
 * prices are required and how they are named, so the charge type affects both the error messages
 * and the choice of rows to send. bodyOf refuses nothing, so faultOf has to be asked first.
 */
import type {
  FreightPrices,
  FreightTemplate,
  ProvinceInfo,
  SentTemplate,
} from '@/api/goods/seller/goodsFreightTemplate'
import { firstMessage, isBlank } from '@/utils/checks'
import { decimal, type Clean } from '@/components/forms/cleaning'
import type { Amount } from '@/utils/types'

export interface City {
  regionCode: string
  regionName: string
}

/** A province with cities: all of them in the region tree, the chosen ones in a row. */
export interface AreaEntry extends City {
  children: City[]
}

/**
 * A row may have no regions. faultOf then ignores its prices, and bodyOf keeps it only if a
 * required price is filled.
 */
export interface RegionRow {
  areaList: AreaEntry[]
  setInfo: FreightPrices
}

export interface TemplateForm {
  templateName: string
  chargeType: number
  nationwide: FreightPrices
  pei_list: RegionRow[]
  forbidden: AreaEntry[]
}

/**
 * Besides being shown, this unit tells notBelowZero to cut the value to two decimals.
 */
export const YUAN = '(元)'

export const jifei_types = [
  { value: 1, label: '按件', measure: '件数', unit: '(件)' },
  { value: 2, label: '按重量', measure: '重量', unit: '(KG)' },
  { value: 3, label: '按体积', measure: '体积', unit: '(cm³)' },
]

export function priceFields(
  chargeType: number,
): { key: keyof FreightPrices; name: string; unit: string; required: boolean }[] {
  // An unknown charge type falls back to the first entry, pieces. Type 2 gives the names 首重量 and
  // 续重量.
  const { measure, unit } = jifei_types.find(({ value }) => value === chargeType) ?? jifei_types[0]
  return [
    { key: 'baseNumber', name: `首${measure}`, unit, required: true },
    { key: 'basePrice', name: '首费', unit: YUAN, required: true },
    { key: 'addNumber', name: `续${measure}`, unit, required: true },
    { key: 'addPrice', name: '续费', unit: YUAN, required: true },
    { key: 'satisfyFreeFreightLimit', name: '满X件免运费', unit: '', required: false },
  ]
}

/**
 * Rounding to six decimals removes floating-point residue: 2.2 - 1 is 1.2000000000000002 and
 * becomes '1.2'. Blank or non-numeric input counts as 0.
 */
export const step = (value: Amount | null | undefined, by: 1 | -1) =>
  String(Math.max(0, Number(((Number(value) || 0) + by).toFixed(6))))

/** Returns the typed number, but not below 0. A lone "-" may stay. Only money is cut to two decimals. */
export const notBelowZero =
  (unit: string): Clean =>
  (typed) =>
    typed === '-' ? typed : Number(typed) < 0 ? '0' : decimal(unit === YUAN ? 2 : Infinity)(typed)

/**
 * Uses `??` so that a saved price of 0 survives. Only these five fields are copied; the row's
 * other data, such as provinceInfoList, would otherwise be spread into the request by sentPrices.
 */
export const pricesOf = (row?: FreightPrices): FreightPrices => ({
  baseNumber: row?.baseNumber ?? '',
  basePrice: row?.basePrice ?? '',
  addNumber: row?.addNumber ?? '',
  addPrice: row?.addPrice ?? '',
  satisfyFreeFreightLimit: row?.satisfyFreeFreightLimit ?? '',
})

const choiceOf = (provinces?: ProvinceInfo[] | null): AreaEntry[] =>
  (provinces ?? []).map(({ provinceCode, provinceName, cityCode, cityName }) => {
    // Codes and names are two lists in the same order and are paired by position: 'a、b' with
    // 'a市、b市' gives a/a市 and b/b市.
    const names = cityName.split('、')
    const children = cityCode.split('、').map((regionCode, at) => ({ regionCode, regionName: names[at] }))
    return { regionCode: provinceCode, regionName: provinceName, children }
  })

/**
 * Without a template this gives an empty form with charge type 1, one blank nationwide price set
 * and no rows.
 */
export function formOf(template?: FreightTemplate): TemplateForm {
  const [nationwide, ...rows] = template?.freightExtendList ?? []
  return {
    templateName: template?.templateName ?? '',
    chargeType: Number(template?.chargeType) || 1,
    nationwide: pricesOf(nationwide),
    pei_list: rows.map((row) => ({ areaList: choiceOf(row.provinceInfoList), setInfo: pricesOf(row) })),
    forbidden: choiceOf(template?.forbidProvinceInfoList),
  }
}

const requiredFields = (chargeType: number) => priceFields(chargeType).filter(({ required }) => required)

const priceFaults = (chargeType: number, prices: FreightPrices, where = '') =>
  requiredFields(chargeType).map(({ key, name }) => {
    // Blank is tested first, because Number('') is also 0 and an empty quantity would otherwise
    // get the message about being above 0.
    if (isBlank(prices[key])) return `请填写${where}${name}`
    // The additional fee is charged for each such quantity, so the quantity cannot be 0.
    return key === 'addNumber' && !Number(prices[key]) && `${where}${name}需要大于0`
  })

export const faultOf = ({ templateName, chargeType, nationwide, pei_list }: TemplateForm) =>
  firstMessage(
    isBlank(templateName) && '请填写模板名称',
    ...priceFaults(chargeType, nationwide),
    // With an empty price, delivery to these regions would be free.
    ...pei_list.flatMap(({ areaList: [first], setInfo }) =>
      first ? priceFaults(chargeType, setInfo, `${first.regionName}的`) : [],
    ),
  )

export const citiesOf = (choice: AreaEntry[]) => choice.flatMap(({ children }) => children)

/**
 * Codes and names are joined in the same city order, so the two strings match by position. An
 * empty choice gives ''.
 */
const joined = (choice: AreaEntry[], field: keyof City) =>
  citiesOf(choice)
    .map((city) => city[field])
    .join(',')

/** Leaves out a free-freight limit of 0, which would make every delivery free. */
const sentPrices = (prices: FreightPrices): FreightPrices => ({
  ...prices,
  satisfyFreeFreightLimit: Number(prices.satisfyFreeFreightLimit) ? prices.satisfyFreeFreightLimit : '',
})

export function bodyOf({ templateName, chargeType, nationwide, pei_list, forbidden }: TemplateForm): SentTemplate {
  // A row without regions is kept if a required price is filled, and then goes out with an empty
  // cityCode. A free-freight limit alone does not keep it.
  const rows = pei_list
    .filter(
      ({ areaList, setInfo }) =>
        areaList.length || requiredFields(chargeType).some(({ key }) => !isBlank(setInfo[key])),
    )
    .map(({ areaList, setInfo }) => ({
      cityCode: joined(areaList, 'regionCode'),
      cityName: joined(areaList, 'regionName'),
      ...sentPrices(setInfo),
    }))
  // The price list is sent as a JSON string, with the nationwide entry in front, where formOf
  // looks for it.
  return {
    chargeType,
    freightExtendList: JSON.stringify([{ cityCode: 'CN', cityName: '全国', ...sentPrices(nationwide) }, ...rows]),
    templateName,
    forbidCityCode: joined(forbidden, 'regionCode'),
    forbidCityName: joined(forbidden, 'regionName'),
  }
}
