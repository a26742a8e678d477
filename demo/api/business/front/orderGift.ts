/*
 * Serves the giver's side of a gift, and the cover and opening that a friend sees. Calls of the
 * giver find the order through `ownOrder`, `ownOrders` or `change`. The friend's calls use
 * `askedGift`, which searches the orders of all members, since the friend does not own the order.
 */
import type * as calls from '@/api/business/front/orderGift'
import { addToCart } from '../../../areas/cart/cart'
import { productOf } from '../../../areas/goods/find'
import {
  applyGiftDeadlines,
  giftFreight,
  giftOf,
  isWaiting,
  openGift,
  secondsLeft,
  takeBackGift,
} from '../../../areas/order/gifts'
import { refundOrder } from '../../../areas/order/orders'
import { change, ownOrder, ownOrders } from '../../../areas/order/own'
import { giftRows } from '../../../areas/presents/lists'
import { refuse, sameId, say, type Answers, type Call } from '../../../core'

/**
 * Deadlines are applied before the search, so that the gift is judged by its state at this moment.
 */
function askedGift({ world, data }: Call) {
  applyGiftDeadlines(world)
  return (
    world.orders.find((order) => order.gift && sameId(order.orderSn, data.orderGiftId)) ?? refuse(255, '礼品不存在')
  )
}

/**
 * The tabs overlap: a gift in state 2 is listed in the second and in the third.
 */
export default {
  'GET v3/business/front/orderGift/list': (call) =>
    giftRows(call, ownOrders(call), { 1: [1], 2: [2, 3, 4, 5], 3: [2] }),
  'GET v3/business/front/orderGift/getGiftCover': (call) => {
    const order = askedGift(call)
    return {
      blessingNotes: order.gift!.blessingNotes,
      // Despite its name, contains the seconds left to claim the gift (领取), not to exchange it (兑换).
      remainExchangeTime: isWaiting(order) && order.gift!.giftState === 2 ? secondsLeft(order.gift!) : 0,
    }
  },
  'GET v3/business/front/orderGift/openGift': (call) => {
    const { memberId } = call.member()
    const order = askedGift(call)
    // The creation time acts as the key in the gift link. A wrong one gets the same message as an
    // unknown gift, so the answer does not tell which was wrong.
    if (order.createTime !== call.data.createTime) refuse(255, '礼品不存在')
    openGift(order, memberId)
  },
  'GET v3/business/front/orderGift/cancelOrder': change('退款成功', (order, { world }) => {
    // Names the states from which a refund may start, and must come before the money moves. State
    // 5 is not among them.
    giftOf(order, 1, 2, 3, 4)
    refundOrder(world, order, '买家申请退款')
    // Freight for a gift is a payment of its own, tied to the order by `giftId`, so it has to be
    // closed separately.
    for (const freight of world.payments) if (freight.giftId === order.orderSn) freight.closed = true
  }),
  'GET v3/business/front/orderGift/cancelGift': (call) => {
    takeBackGift(ownOrder(call, call.data.orderGiftId))
    return say('取消成功')
  },
  'GET v3/business/front/orderGift/getExpressFee': (call) => giftFreight(call.world, ownOrder(call)),
  'GET v3/business/front/orderGift/giveAgain': (call) => {
    const { lines } = ownOrder(call)
    // A product that is no longer found gives `undefined` here and is dropped like one that is off
    // sale.
    const onSale = lines.filter((line) => productOf(call.world, line.productId)?.goods.state === 3)
    for (const { productId, productNum } of onSale)
      addToCart({ ...call, data: { productId, number: productNum, cartType: 2 } })
    // The number counts lines and not pieces: 2 lines of 3 pieces each give 2.
    return say(onSale.length ? '已加入礼品篮' : '商品已下架，去看看别的吧', { insertCartNum: onSale.length })
  },
} satisfies Answers<typeof calls>
