import type { Label } from '@/api/promotion/seller/activity'
import type {
  Commission,
  InActivity,
  PromotableGoods,
  PromotableSku,
  PromotedSku,
} from '@/api/spreader/seller/spreaderGoods'
import type { Address } from '@/platform/page'
import type { Amount, Id } from '@/utils/types'
import { specOf } from '../rules'

export const LADDER = 105
export const MIN_COMMISSION = 0.01

export type Ratio = 'firstRatio' | 'secondRatio'
const otherOf = (field: Ratio) => (field === 'firstRatio' ? 'secondRatio' : 'firstRatio')
const numberOf = (value: Amount | null | undefined) => Number(value) || 0
const percent = (value: number) => Math.min(100, Math.max(0, value))

/** Keeps both commission ratios at 100% together. `type` runs while one is typed, `leave` when its field is left. */
export const RATIO_RULES = {
  edit: {
    type(entry: Commission, field: Ratio, typed: string) {
      const [whole, ...decimals] = typed.replace(/[^\d.]/g, '').split('.')
      entry[field] = decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole
      const value = percent(numberOf(entry[field]))
      if (value) entry[otherOf(field)] = (100 - value).toFixed(2)
    },
    leave(entry: Commission, field: Ratio) {
      const value = numberOf(entry[field])
      entry[field] = value
      entry[otherOf(field)] = Number((100 - value).toFixed(2))
    },
  },
  import: {
    type(entry: Commission, field: Ratio, typed: string) {
      const value = percent(numberOf(typed))
      entry[field] = value === numberOf(typed) ? typed : value
      entry[otherOf(field)] = (100 - value).toFixed(2)
    },
    leave: undefined,
  },
}

/** Returns the prices of a SKU. In a ladder group (阶梯团), each ladder has its own price. */
export const pricesOf = (sku: PromotableSku) =>
  Number(sku.promotionType) === LADDER ? [sku.ladder1Price, sku.ladder2Price, sku.ladder3Price] : [sku.price]

/** Sets a missing commission to the minimum. Returns whether the commission is above one of the prices. */
function isTooHigh(entry: Commission, prices: (Amount | null | undefined)[]) {
  const commission = numberOf(entry.commission) > 0 ? numberOf(entry.commission) : MIN_COMMISSION
  entry.commission = commission
  return prices.some((price) => numberOf(price) > 0 && commission > numberOf(price))
}

const hasZero = ({ firstRatio, secondRatio }: Commission) => numberOf(firstRatio) <= 0 || numberOf(secondRatio) <= 0
/** Returns the sum of both ratios without floating-point errors. */
const sumOf = ({ firstRatio, secondRatio }: Commission) =>
  Number((numberOf(firstRatio) + numberOf(secondRatio)).toFixed(9))

/** Returns the message about the first SKU with a fault. */
export function checkCommissions(productList: PromotedSku[]) {
  for (const sku of productList) {
    const { priceCommissionList } = sku
    const entry = priceCommissionList?.[0]
    if (!entry) continue
    const prices = priceCommissionList.map(({ price }) => price)
    if (isTooHigh(entry, prices)) return `规格"${specOf(sku)}"的佣金不能高于商品价格`
    if (hasZero(entry)) return `规格"${specOf(sku)}"的一二级推手比例不能为0`
    if (sumOf(entry) !== 100) return `规格"${specOf(sku)}"的一二级推手比例之和必须等于100%，当前为${sumOf(entry)}%`
  }
}

export const forImport = (goods: PromotableGoods) => ({
  ...goods,
  checked: false,
  productVOList: (goods.productVOList ?? []).map((sku) => ({
    ...sku,
    commission: MIN_COMMISSION as Commission['commission'],
  })),
})
export type ImportRow = ReturnType<typeof forImport>

export function checkImport(rows: ImportRow[]) {
  for (const { goodsName, productVOList } of rows) {
    for (const [at, sku] of productVOList.entries()) {
      if (isTooHigh(sku, [sku.goodsPrice, ...pricesOf(sku)]))
        return `商品"${goodsName}"的第${at + 1}个规格的佣金不能高于商品价格`
      if (hasZero(sku) || sumOf(sku) !== 100)
        return `商品"${goodsName}"的第${at + 1}个规格的推手比例不能为0，合计必须100%`
    }
  }
}

export const importBody = (rows: ImportRow[]) =>
  rows.map(({ goodsId, goodsName, labelId, productVOList, ...row }) => ({
    goodsId,
    goodsName,
    labelId: labelId || undefined,
    productDTOList: productVOList.map((sku) => ({
      ...sku,
      ...(Number(row.promotionType) === LADDER && {
        ladder1Commission: sku.commission,
        ladder2Commission: sku.commission,
        ladder3Commission: sku.commission,
      }),
    })),
    promotionId: row.promotionId,
    promotionName: row.promotionName,
    promotionSubId: row.promotionSubId,
    promotionType: row.promotionType,
    presellType: row.presellType,
  }))

export const labelNameOf = (labels: Label[] = [], id?: Id | null) =>
  labels.find(({ labelId }) => String(labelId) === String(id))?.labelName

/** Returns the address of the activity's details page, with a state in which the page offers no editing. */
export function activityPage({ promotionType, promotionId }: InActivity, stageId?: Id | null): Address | undefined {
  const pages: Record<number, Address> = {
    102: { path: '/seller_spell/details', query: { spellId: promotionId, state: 3 } },
    103: { path: '/seller_pre_sell/details', query: { presellId: promotionId, state: 5 } },
    104: { path: '/seller_seckill/detail', query: { seckillId: promotionId, stageId, tab: 'pass' } },
    105: { path: '/seller_activity/stepGroup/detail', query: { groupId: promotionId, state: 5 } },
  }
  return pages[Number(promotionType)]
}
