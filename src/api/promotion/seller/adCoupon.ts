import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface PrizeCoupon {
  couponId: Id
  couponName: string
  couponContent?: string
  publishValue?: Amount
  publishNum?: number
  /** 1 valid between two dates, otherwise for `cycle` days after it is taken. */
  effectiveTimeType?: number
  effectiveStart?: string
  effectiveEnd?: string
  cycle?: number
  /** Goods for which the coupon is valid. An ad has `goodsNameList`, the coupon picker has `goodsNames`. */
  goodsNameList?: string[] | null
  goodsNames?: string
}

export const mobileCouponListAdCoupon = get('v3/promotion/seller/mobile/coupon/listAdCoupon')<
  { withGoods: 1; publishType: 3; state: 1; adEndTime: string; couponName: string; current: number },
  Listing<PrizeCoupon>
>

export const mobileCouponGoodsList = get('v3/promotion/seller/mobile/coupon/goodsList')<
  { couponId: Id },
  { list?: { goodsId: Id; goodsName: string }[] }
>
