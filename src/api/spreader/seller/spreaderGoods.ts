/*
 * Lets a seller put goods up for promotion, set their commissions, label or remove them, and view
 * the orders. `listPromotionGoods` supplies candidates as `PromotableGoods`, and
 * `spreaderGoodsAdd` takes the same `Promotable` fields, but with the SKUs under `productDTOList`
 * instead of `productVOList`. Goods already promoted carry a `spreaderGoodsId`, which the label
 * and removal requests use.
 */
import { get, post, postJson } from '@/api/call'
import type { Label } from '@/api/promotion/seller/activity'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Commission in yuan per piece, and its split between first- and second-level promoters in percent. */
export interface Commission {
  /**
   * With a `commission` of 10, a `firstRatio` of 60 and a `secondRatio` of 40, the levels get 6
   * and 4 yuan.
   */
  commission?: Amount | null
  firstRatio?: Amount | null
  secondRatio?: Amount | null
}

export interface InActivity {
  promotionType?: Id | null
  promotionId?: Id | null
  promotionName?: string | null
}

export interface PromotedSku {
  productId: Id
  specValues: string
  stock: Amount
  firstMoney?: Amount | null
  /** Commissions: one entry, or one per price step of a ladder group (阶梯团). The first has the seller's settings. */
  priceCommissionList?: (Commission & { price: Amount })[] | null
}

export interface SpreaderGoods extends InActivity {
  spreaderGoodsId: Id
  goodsId: Id
  goodsName: string
  goodsImage: string
  labelId?: Id | null
  labelName?: string | null
  promotionTypeValue: string
  stageId?: Id | null
  presellType?: Id | null
  createTime: string
  productList?: PromotedSku[] | null
}

export interface SpreaderOrder extends InActivity {
  orderSn: string
  memberName: string
  commission?: Amount | null
  firstCommission?: Amount | null
  secondCommission?: Amount | null
  createTime: string
  orderAmount: Amount
  orderStateValue: string
  commissionStateValue: string
  promotionTypeValue?: string | null
  promotionSubId?: Id | null
}

/**
 * The template key expands to six optional fields, from `ladder1Price` to `ladder3Commission`: a
 * price and a commission for each of up to three ladder steps.
 */
export interface PromotableSku
  extends Commission, Partial<Record<`ladder${1 | 2 | 3}${'Price' | 'Commission'}`, Amount | null>> {
  productId: Id
  specValues: string
  productStock: Amount
  price: Amount
  /** Upper limit of the commission. */
  goodsPrice: Amount
  firstMoney?: Amount | null
  promotionType?: Id | null
}

/**
 * Holds what the candidate list and the add request have in common. Picture, stock and prices of
 * the goods as a whole exist only in `PromotableGoods`, so they are not part of the request type.
 */
interface Promotable extends InActivity {
  goodsId: Id
  goodsName: string
  labelId?: Id | null
  promotionSubId?: Id | null
  presellType?: Id | null
}

export interface PromotableGoods extends Promotable {
  mainImage: string
  goodsStock: number
  goodsPrice: Amount
  promotionTypeName: string
  productVOList?: PromotableSku[] | null
}

/**
 * Shared by the goods list and the order list, so the compiler also accepts order criteria such as
 * `orderState` for goods.
 */
export interface SpreaderFilter {
  goodsName?: string
  keyword?: string
  startTime?: string
  endTime?: string
  promotionName?: string
  promotionType?: Id
  orderState?: Id
  commissionState?: Id
}

export const sellerSpreaderGoodsList = get('v3/spreader/seller/spreaderGoods/list')<
  Paging & SpreaderFilter,
  Listing<SpreaderGoods>
>
export const sellerSpreaderOrderList = get('v3/spreader/seller/mobile/spreaderOrder/list')<
  Paging & SpreaderFilter,
  Listing<SpreaderOrder>
>
export const spreaderGoodsLabelList = get('v3/spreader/seller/mobile/spreaderGoodsLabel/list')<
  { pageSize: number },
  Label[]
>
export const spreaderGoodsBindLabel = post('v3/spreader/seller/mobile/spreaderGoods/bindLabel')<{
  labelId?: Id | null
  spreaderGoodsIds: Id
}>
export const removeSpreaderGoods = post('v3/spreader/seller/mobile/spreaderGoods/removeSpreaderGoods')<{
  spreaderGoodsIds: Id
}>
/**
 * Takes complete `PromotedSku` entries, so the settings travel nested in each
 * `priceCommissionList`.
 */
export const spreaderGoodsSetCommission = postJson('v3/spreader/seller/mobile/spreaderGoods/setCommission')<{
  promotionType?: Id | null
  productList: PromotedSku[]
}>
export const listPromotionGoods = get('v3/spreader/seller/mobile/spreaderGoods/listPromotionGoods')<
  { current: number; goodsName?: string; isShowOfflineBuyGoods: number },
  Listing<PromotableGoods>
>
/**
 * The body is an array, so one request can add several goods, each with its own SKUs.
 */
export const spreaderGoodsAdd = postJson('/v3/spreader/seller/mobile/spreaderGoods/add')<
  (Promotable & { productDTOList: PromotableSku[] })[]
>
