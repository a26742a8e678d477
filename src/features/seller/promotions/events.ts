import type { ActivityGoods } from '@/api/promotion/seller/activity'

declare module '@/platform/page/events' {
  interface BusEvents {
    refresh: { refresh: boolean }
  }

  interface ChannelEvents {
    /** From a form to its picker, and back. */
    getGoodsList: ActivityGoods[]
    setGoodsList: ActivityGoods[]
    getGoods: ActivityGoods | []
    setGoods: ActivityGoods
    /** Along the road of a seckill sign-up. */
    acceptDataFromOpenerPage: { data: ActivityGoods[] }
  }
}
