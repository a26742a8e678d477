import { refuse, sameId, say, type Call, type Routes } from '../core'
import { addToCart } from '../rules/cart'

const giftOrder = ({ world, data, member }: Call) => {
  const { memberId } = member()
  return world.orders.find((order) => order.memberId === memberId && sameId(order.orderSn, data.orderSn)) ?? refuse(255, '订单不存在')
}

export default {
  'POST cart/add': (call) => {
    addToCart(call)
    return say('加入购物车成功！')
  },
  'GET orderPay/paySuccess': ({ world, data, member }) => {
    const { memberId } = member()
    const paid = world.orders.filter((order) => order.memberId === memberId && sameId(order.paySn, data.paySn))
    if (!paid.length) refuse(255, '订单不存在')
    const [{ orderSn, createTime }] = paid
    return { orderCount: paid.length, orderSn, orderGiftId: orderSn, createTime }
  },
  'GET orderInfo/giftSharePoster': (call) => ({ responseId: giftOrder(call).orderSn }),
  'GET orderInfo/giftShare': (call) => void giftOrder(call),
  'GET orderInfo/getShareInfo': (call) => {
    const { orderSn, createTime, lines } = giftOrder(call)
    const query = new URLSearchParams({ orderGiftId: orderSn, createTime })
    return { shareLink: `http://${call.headers.host}/gift/openGift?${query}`, goodsName: lines[0].goodsName, coverPathValue: '/img/cover/red-envelope-rose.svg' }
  },
} satisfies Routes
