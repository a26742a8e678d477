import type * as calls from '@/api/business/front/orderGift'
import { addToCart } from '../../../areas/cart/cart'
import { productOf } from '../../../areas/goods/find'
import { giftFreight, giftOf, takeBackGift } from '../../../areas/order/gifts'
import { refundOrder } from '../../../areas/order/orders'
import { change, ownOrder } from '../../../areas/order/own'
import { say, type Answers } from '../../../core'

export default {
  'GET v3/business/front/orderGift/cancelOrder': change('退款成功', (order, { world }) => {
    giftOf(order, 1, 2, 3, 4)
    refundOrder(world, order, '买家申请退款')
  }),
  'GET v3/business/front/orderGift/cancelGift': (call) => {
    takeBackGift(ownOrder(call, call.data.orderGiftId))
    return say('取消成功')
  },
  'GET v3/business/front/orderGift/getExpressFee': (call) => giftFreight(call.world, ownOrder(call)),
  'GET v3/business/front/orderGift/giveAgain': (call) => {
    const { lines } = ownOrder(call)
    const onSale = lines.filter((line) => productOf(call.world, line.productId)?.goods.state === 3)
    for (const { productId, productNum } of onSale)
      addToCart({ ...call, data: { productId, number: productNum, cartType: 2 } })
    return say(onSale.length ? '已加入礼品篮' : '商品已下架，去看看别的吧', { insertCartNum: onSale.length })
  },
} satisfies Answers<typeof calls>
