import { defineArea } from '../../area'
import type { World } from '../../world'
import type { Order } from '../order/records'
import { notify } from './notify'

const aboutOrder =
  (tplName: string, news: string) =>
  (world: World, { memberId, orderSn }: Order, at: number) => {
    const link = { type: 'order_news', orderSn }
    notify(world, memberId, { tplTypeCode: 'order_news', tplName, msgContent: `您的订单${orderSn}${news}`, link }, at)
  }

export default defineArea({
  records: { notices: () => [] },
  on: {
    'order-paid': aboutOrder('付款成功提醒', '已付款，网店会尽快处理。'),
    'order-shipped': aboutOrder('商品出库提醒', '已发货，请留意查收。'),
  },
})
