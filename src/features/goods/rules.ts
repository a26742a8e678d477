import type { Amount } from '@/utils/types'
import type { FinalButton, OpenMode } from './popup'
import type { GoodsState } from './state'

/** Where a zone's goods page differs from the storefront's. What it leaves out is done as there. */
export interface GoodsRules {
  openPopup?: (state: GoodsState, mode?: OpenMode) => boolean
  /** The prices in the head of the specification popup. */
  headPrices?: (state: GoodsState) => Amount[]
  finalButtons?: (state: GoodsState) => FinalButton[]
  checkFields?: (state: GoodsState) => Record<string, unknown>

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
  /** A full discount without texts still makes a row. */
  keepsEmptyOffers?: boolean
  /** A random coupon that was taken does not show its amount. */
  hidesDrawnCoupon?: boolean
  /** The address last chosen for an order comes before the default one. */
  prefersStoredAddress?: boolean
  /** No freight is told as an amount too, not as "免运费". */
  freightAsAmount?: boolean
}
