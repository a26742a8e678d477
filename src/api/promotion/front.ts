/*
 * Typed wrappers around the `get` and `post` helpers for promotion data such as coupons, seckills,
 * presales and group prices. Each function sends its argument, if it has one, unchanged to one
 * fixed path and returns what the helper returns. The type argument only tells the compiler what
 * answer to expect; nothing here checks it at run time, so callers must handle the `null` results
 * and optional fields that it names. The functions keep no state and catch no errors.
 */
import type { Paging } from '@/utils/pagedList'
import { get, post, type Listing } from '@/utils/request'
import type {
  CentreCoupon,
  IndexSeckill,
  LadderDetail,
  MemberCoupon,
  PreSellDetail,
  SeckillDetail,
  ShopCoupon,
  SpellDetail,
  SpellTeam,
  TakenCoupon,
  UsualDetail,
} from './types'

export const couponList = (data: Paging & { useState: string }) =>
  get<Listing<MemberCoupon>>('v3/promotion/front/coupon/list', data)
/**
 * Paging is optional here, unlike in `couponList`, and the result type promises only `list`, so
 * callers cannot read a page total from it.
 */
export const couponStoreCouponList = (
  data: Partial<Paging> & { storeId: number | string; cartType?: number; productId?: number | string },
) => get<{ list: ShopCoupon[] }>('v3/promotion/front/coupon/storeCouponList', data)
/**
 * Takes the coupon although it is a GET request, so it must not be prefetched or repeated like a
 * plain read.
 */
export const couponReceiveCoupon = (data: { couponId: number | string; cartType?: number }) =>
  get<TakenCoupon>('v3/promotion/front/coupon/receiveCoupon', data)
/** What a product costs after the best coupon; `productPrice` stands in for its ordinary price. */
export const couponQueryBestCoupon = (data: { productId: number | string; productPrice?: number | string }) =>
  get<{ finalPrice?: number | string | null } | null>('v3/promotion/front/coupon/queryBestCoupon', data)
export const promotionShareGetSharePosterOSSurl = (data: { responseId: string }) =>
  get<{ fileUrl: string }>('v3/promotion/front/promotion/share/getSharePosterOSSurl', data)
/**
 * A `null` answer and a missing `fairDay` both have to count as no fair; `result?.fairDay` covers
 * the two cases.
 */
export const fairToday = (data: { miniAppId: string }) =>
  get<{ fairDay?: boolean; fairName?: string; fairLunarDateName?: string } | null>(
    'v3/promotion/front/fair/today',
    data,
  )
/**
 * Accepts any key with any value, so the compiler does not notice a misspelt or forgotten
 * parameter in the detail queries below.
 */
type ActivityOfProduct = Record<string, unknown>
export const seckillDetail = (data: ActivityOfProduct) => get<SeckillDetail>('v3/promotion/front/seckill/detail', data)
/**
 * A missing `stock` is not the same as a stock of 0; a plain truthiness test would mix them up.
 */
export const seckillGetStock = (data: ActivityOfProduct) =>
  get<{ stock?: number } | null>('v3/promotion/front/seckill/getStock', data)
export const seckillIsRemind = (data: { key: string; stageProductId?: number | string }) =>
  post('v3/promotion/front/seckill/isRemind', data)
export const usualDetail = (data: ActivityOfProduct) => get<UsualDetail>('v3/promotion/front/usual/detail', data)
export const preSellDetail = (data: ActivityOfProduct) => get<PreSellDetail>('v3/promotion/front/preSell/detail', data)
export const ladderGroupDetail = (data: ActivityOfProduct) =>
  get<LadderDetail>('v3/promotion/front/ladder/group/detail', data)
export const spellDetail = (data: ActivityOfProduct) => get<SpellDetail>('v3/promotion/front/spell/detail', data)
export const spellTeamList = (data: { goodsId: number | string; spellId: number | string }) =>
  get<{ list: SpellTeam[] }>('v3/promotion/front/spell/teamList', data)
/**
 * `limitNum` may be a string, so convert it before comparing: "10" < "9" is true for strings.
 */
export const bargainGoodsGetLimitNum = (data: { productId: number | string; bargainGoodsId: string }) =>
  get<{ limitNum?: number | string } | null>('v3/promotion/front/bargainGoods/getLimitNum', data)
/**
 * Convert both amounts before adding them: as strings, "5" + "1" gives "51", not 6.
 */
export const cashbackProductCashInfo = (data: { promotionId?: string; productId?: number | string }) =>
  get<{ finalAmount: number | string; spreaderAmount: number | string }>(
    'v3/promotion/front/cashback/productCashInfo',
    data,
  )
interface CentreQuery {
  current?: number
  pageSize: number
  isSelected: boolean
  /** "pay" after a payment. */
  source?: string
  /** 10: those that the home tab offers by itself. */
  publishType?: number
}
/** Coupons that a member can take now. */
export const couponCouponCenter = (data: CentreQuery) =>
  get<{ couponList: CentreCoupon[] | null }>('v3/promotion/front/coupon/couponCenter', data)
/** Takes all that the home tab offers. */
export const couponOneTouchReceiveCoupon = () => get('v3/promotion/front/coupon/oneTouchReceiveCoupon')

export const seckillGetIndexSeckillInfo = (data: { seckillId: number | string }) =>
  get<IndexSeckill | null>('v3/promotion/front/seckill/getIndexSeckillInfo', data)
/**
 * The rows are typed as bare `object`, so a caller must narrow or cast them before reading a
 * field.
 */
export const seckillRandomGoodsList = (data: { seckillId: number | string }) =>
  get<{ list?: object[] } | null>('v3/promotion/front/seckill/randomGoodsList', data)
export const spellList = () => get<{ goodsList?: object[] } | null>('v3/promotion/front/spell/list')
export const platformCoinSummary = () =>
  get<{ availableAmount?: number | string } | null>('v3/promotion/front/platformCoin/summary')
/** Today's sign-in: `isSign` 2 done; `isRemind` 1 asks for it with the picture of `notice`. */
export const signActivityDetail = () =>
  get<{ isSign: number; isRemind: number; notice?: { imgPath?: string } | null }>(
    'v3/promotion/front/sign/activity/detail',
  )
