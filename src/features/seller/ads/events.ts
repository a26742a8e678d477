/*
 * Declares the payload types of this feature's page events; nothing here runs.
 */
import type { PrizeCoupon } from '@/api/promotion/seller/adCoupon'
import type { PickedGoods } from './packet/goods'

declare module '@/platform/page/events' {
  interface ChannelEvents {
    goodsSelected: PickedGoods
  }

  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface HandedBack extends PrizeCoupon {}
}
