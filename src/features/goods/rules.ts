import type { Product } from '@/api/goods/front/goods'
import type { ShopCoupon } from '@/api/promotion/front/coupon'
import type { CouponButton } from '@/components/coupon/coupons'
import type { Address } from '@/platform/page'
import type { Amount } from '@/utils/types'
import type { ActivityKind } from './activity'
import type { FinalButton, OpenMode } from './popup'
import type { NumAction } from './quantity'
import type { GoodsState } from './state'

/** Where a zone's goods page differs from the storefront's. What it leaves out is done as there. */
export interface GoodsRules {
  openPopup?: (state: GoodsState, mode?: OpenMode) => boolean
  /** The prices in the head of the specification popup. */
  headPrices?: (state: GoodsState) => Amount[]
  finalButtons?: (state: GoodsState) => FinalButton[]
  checkFields?: (state: GoodsState) => Record<string, unknown>
  orderQuery?: (state: GoodsState) => Record<string, unknown>
  /** Asked before the order check; answers whether the purchase goes on. */
  preCheck?: (state: GoodsState) => Promise<boolean>
  /** Where the goods can be bought once the link's own promotion is over. */
  whenOver?: (state: GoodsState) => Address
  activitiesOf?: (product: Product) => ActivityKind[]
  /** The zone's own price is the only one on show: activities get no bands or tags, and nothing is estimated. */
  zonePrice?: (state: GoodsState) => Amount
  editNum?: (state: GoodsState, action: NumAction) => string
  couponButton?: (coupon: Pick<ShopCoupon, 'isReceive' | 'useState'>) => CouponButton | null
  mostReviews?: number

  /** An ordinary activity price is read with the goods, never after a choice. */
  usualOnLoadOnly?: boolean
  /** The popup tells the stock in activities too. */
  alwaysShowsStock?: boolean
  /** What is left for a seckill does not bound the quantity. */
  productStockOnly?: boolean
  /** Inside the maker's host app, that app confirms the order. */
  ordersInHost?: boolean
  /** The coupons are asked for without a page size. */
  unsizedCoupons?: boolean
  /** All coupons of the shop are asked for, not those of the product. */
  shopWideCoupons?: boolean
  /** A full discount without texts still makes a row. */
  keepsEmptyOffers?: boolean
  /** A random coupon that was taken does not show its amount. */
  hidesDrawnCoupon?: boolean
  /** The address last chosen for an order comes before the default one. */
  prefersStoredAddress?: boolean
  /** No freight is told as an amount too, not as "免运费". */
  freightAsAmount?: boolean
  /** The delivery takes one line only when freight and sales are known, and then names "快递" even where it is free. */
  fullDeliveryLine?: boolean
}
