/*
 * Starts with no messages to sellers and tells a shop about each order that is paid.
 */
import { defineArea } from '../../../area'
import { tellSeller } from './tell'

export default defineArea({
  records: { sellerMessages: () => [] },
  on: {
    'order-paid': (world, { storeId, orderSn }, at) =>
      tellSeller(world, storeId, `您有一个新订单${orderSn}，请及时处理。`, { type: 'seller_order_news', orderSn }, at),
  },
})
