import type { ActivityGoods } from '@/api/promotion/seller/activity'

declare module '@/platform/page/events' {
  interface BusEvents {
    refresh: { refresh: boolean }
  }

  interface ChannelEvents {
    /** Goods that a form sends to its picker, and the choice that the picker returns. */
    getGoodsList: ActivityGoods[]
    setGoodsList: ActivityGoods[]
    getGoods: ActivityGoods | []
    setGoods: ActivityGoods
    /** Goods that one page of a seckill (秒杀) sign-up passes to the next. */
    acceptDataFromOpenerPage: { data: ActivityGoods[] }
  }
}
