/*
 * Answers the buyer's calls for the cart, checkout, orders, payment and gifts. The handlers pass
 * the work to the functions of the areas and share the world as their state. Calls about existing
 * orders mostly go through `ownOrders`, which resolves the member, runs `keepTime` and hides
 * deleted orders and those of others. `refuse` throws and so ends a handler at once, which is why
 * checks stand before the changes. `say` returns a success with a message for the user.
 */
import { cents, paged, refuse, sameId, say, timeText, whole, yuan, type Call, type Routes } from '../core'
import { bookingCode } from '../areas/order/bookingCode'
import {
  addToCart,
  cartOf,
  cartRecord,
  changeCount,
  changePromotion,
  emptyInvalid,
  removeLines,
  selectLines,
  toLine,
} from '../areas/cart/cart'
import { balanceLines, complaintAbout, wantedBy, type Complaint } from '../areas/checkout/checkout'
import { confirmRecord } from '../areas/checkout/confirm'
import { productOf, storeOf } from '../areas/goods/find'
import { giftFreight, giftOf, giveGift, takeBackGift } from '../areas/order/gifts'
import { priceNow } from '../areas/goods/goods'
import { cancelOrder, extendReceipt, isBalanceOpen, keepTime, receiveOrder, refundOrder } from '../areas/order/orders'
import { giftRecord, orderDetail, orderRow } from '../areas/order/views'
import { doPay, METHODS, payInfo } from '../areas/payment/payment'
import { reviewOrder } from '../areas/evaluation/reviews'
import { addressOf, changeAddress, submit, submitBalance } from '../areas/checkout/submit'
import { reasons } from '../areas/order/reasons'
import type { Order } from '../areas/order/records'

const DAY = 86_400_000

/** The member's orders as they are by now. */
function ownOrders({ world, member }: Call) {
  // `member` refuses an unknown token, so this comes before anything is touched.
  const { memberId } = member()
  // Runs before the orders are filtered, so callers judge order states after the time rules have
  // been applied.
  keepTime(world)
  return world.orders.filter((order) => order.memberId === memberId && !order.deleted)
}
/**
 * An order of another member gets the same refusal as a missing one. `sameId` also accepts the
 * prefixed numbers of repeated rows. Gift calls pass their own field as `orderSn`.
 */
const ownOrder = (call: Call, orderSn = call.data.orderSn) =>
  ownOrders(call).find((order) => sameId(order.orderSn, orderSn)) ?? refuse(255, '订单不存在')

const originOf = ({ headers }: Call) => `http://${headers.host}`

/** Changes one order and says so. */
const change = (msg: string, run: (order: Order, call: Call) => void) => (call: Call) => {
  // If `run` refuses, the exception skips the message. Whatever it returns is dropped.
  run(ownOrder(call), call)
  return say(msg)
}

/**
 * Refuses with 267 and sends the complaint with the products it is about. Lines whose product
 * can't be found are left out.
 */
function complain({ world, data }: Call, { lines = [], ...complaint }: Complaint): never {
  const productList = lines.flatMap(({ productId, buyNum }) => {
    const found = productOf(world, productId)
    if (!found) return []
    const { goods, product } = found
    const { productImage: image, specValues } = product
    // Without a `promotionId` the conversion gives NaN, which becomes undefined, so no activity is
    // named to `priceNow`.
    const price = yuan(cents(priceNow(world, product, Number(data.promotionId) || undefined)))
    return [{ productId, image, goodsName: goods.goodsName, specValues, buyNum, price }]
  })
  // The empty lists are only defaults: they stand before the complaint, so lists that it brings
  // replace them.
  refuse(267, complaint.stateValue, { unMergeStoreList: [], unMergeGoodsList: [], ...complaint, productList })
}

/**
 * The position is the id that `orderInfo/timeList` sends and `listed` gets back as `time`, so a
 * new period belongs at the end. 0 days means no limit.
 */
const PERIODS: [name: string, days: number][] = [
  ['全部', 0],
  ['近一周', 7],
  ['近一个月', 30],
  ['近三个月', 90],
  ['近半年', 180],
]

/**
 * Returns the member's orders that pass all filters sent, newest first. Orders created in the same
 * second are sorted by number, so that the pages stay stable.
 */
function listed(call: Call) {
  const { world, data } = call
  // A missing or unknown `time` gives 0 days, while 2 gives 30.
  const days = PERIODS[Number(data.time) || 0]?.[1] ?? 0
  const since = days ? timeText(Date.now() - days * DAY) : ''
  const keyword = String(data.keyword ?? '').trim()
  // The keyword may be part of the order number, the shop's name or the name of any goods in the
  // order.
  const texts = (order: Order) => [
    order.orderSn,
    storeOf(world, order.storeId)!.storeName,
    ...order.lines.map((line) => line.goodsName),
  ]
  return ownOrders(call)
    .filter(
      (order) =>
        order.giftOrderType === (Number(data.giftOrderType) || 1) &&
        (!data.orderState || sameId(order.orderState, data.orderState)) &&
        (!Number(data.isConfirmOrderState) || !order.confirmed) &&
        (Number(data.evaluateState) !== 1 || order.evaluateState !== 3) &&
        order.createTime >= since &&
        (!keyword || texts(order).some((text) => text.includes(keyword))),
    )
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.orderSn.localeCompare(a.orderSn))
    .map((order) => orderRow(world, order, originOf(call)))
}

/** The priced balance of the call's order. */
function balanceRecord(call: Call) {
  const order = ownOrder(call)
  if (!isBalanceOpen(call.world, order)) refuse(255, '当前不在尾款支付时间内')
  // Works on a copy, so the call's own data stays as sent. The order decides about `giftBuy`,
  // whatever the request says.
  const data: Call['data'] = { ...call.data, giftBuy: order.gift ? 1 : '' }
  // Keeps the order's address unless the member chose another one that exists.
  const address = addressOf(call.world, call.member(), data.addressId) ?? order.address
  return confirmRecord({ ...call, data }, call.member(), balanceLines(call.world, order), address, order)
}

/**
 * Shared by both paying routes. The time rules run first, because this path doesn't go through
 * `ownOrders`.
 */
const pay = (call: Call) => {
  keepTime(call.world)
  return doPay(call, call.member())
}

export default {
  'GET cart/cartList': (call) => cartRecord(call, call.member()),
  'GET cart/cartNum': (call) => cartOf(call, call.member()).filter((line) => toLine(call.world, line)).length,
  'POST cart/add': (call) => {
    addToCart(call)
    return say('加入购物车成功！')
  },
  'POST cart/checkedCarts': (call) => {
    selectLines(call, call.member())
    // The record is built after the change, so the answer shows the cart as it is now.
    return cartRecord(call, call.member())
  },
  'POST cart/changeNum': (call) => changeCount(call, call.member()),
  'POST cart/deleteCarts': (call) => {
    removeLines(call, call.member())
    return cartRecord(call, call.member())
  },
  'POST cart/moveToCollection': (call) => {
    const member = call.member()
    // Uses the removed lines that `removeLines` returns, since they are no longer in the cart.
    const goodsIds = removeLines(call, member).map((line) => line.goodsId)
    // The new favourites come first, and the set drops duplicates: 5 and 7 added to 7 and 3 give
    // 5, 7, 3.
    member.followGoodsIds = [...new Set([...goodsIds, ...member.followGoodsIds])]
    return cartRecord(call, member)
  },
  'POST cart/emptyInvalid': (call) => emptyInvalid(call, call.member()),
  'POST cart/changePromotion': (call) => {
    changePromotion(call, call.member())
    return cartRecord(call, call.member())
  },

  'POST orderOperate/check': (call) => {
    // Returns nothing if there is no complaint, so the call succeeds without data. Otherwise
    // `complain` throws.
    const complaint = complaintAbout(call, call.member(), wantedBy(call, call.member()))
    if (complaint) complain(call, complaint)
  },
  'POST orderOperate/confirm': (call) => {
    const { world, data } = call
    const member = call.member()
    const { lines } = wantedBy(call, member)
    if (!lines.length) refuse(255, '没有可以结算的商品')
    // Remembers the prices this member has just been shown, by product id. Each confirmation
    // replaces the member's previous record.
    world.shownPrices.set(
      member.memberId,
      Object.fromEntries(lines.map((line) => [line.product.productId, line.price])),
    )
    return confirmRecord(call, member, lines, addressOf(world, member, data.addressId))
  },
  'POST orderOperate/checkoutDeliveryType': ({ world, data }) => {
    // A `qrCodeId` other than 0 decides alone, before the products are looked at.
    if (Number(data.qrCodeId)) return ['3', '2']
    // One product with `isVirtualGoods` 1 is enough to offer type 1. Ids that aren't found don't
    // count.
    const isSent = (data.productIdList ?? []).some((id: unknown) => productOf(world, id)?.goods.isVirtualGoods === 1)
    return isSent ? ['1', '2'] : ['2']
  },
  'POST orderOperate/submit': (call) => ({ paySn: submit(call, call.member()).paySn }),
  'POST orderOperate/balanceConfirm': balanceRecord,
  'POST orderOperate/balanceSubmit': (call) => ({ paySn: submitBalance(call, call.member(), ownOrder(call)).paySn }),
  'POST orderOperate/cancel': (call) => {
    // One checkout can create several orders under a `parentSn`, and they are cancelled together.
    // Those in state 0 are skipped, and if none is left the call is refused.
    const orders = ownOrders(call).filter((order) => sameId(order.parentSn, call.data.parentSn) && order.orderState > 0)
    if (!orders.length) refuse(255, '订单状态已变化，请刷新后再试')
    // An unknown reason id isn't an error: a general text takes its place.
    const reason = reasons.find((one) => sameId(one.reasonId, call.data.reasonId))?.content ?? '买家取消订单'
    for (const order of orders) {
      // A booking can be given up after it was paid.
      if (order.orderState === 20 && order.isVirtualGoods === 5) refundOrder(call.world, order, reason)
      else cancelOrder(call.world, order, reason)
    }
    return say('订单已取消')
  },
  'POST orderOperate/delete': change('删除成功', (order) => {
    if (![0, 40, 50].includes(order.orderState)) refuse(255, '订单还未完成，不能删除')
    // Only marks the order. The record stays in the world, but `ownOrders` no longer returns it.
    order.deleted = true
  }),
  'POST orderOperate/receive': change('收货成功！', (order) => receiveOrder(order)),
  'POST orderOperate/delayRecieve': change('已延长3天收货时间', extendReceipt),
  'POST orderOperate/updateAddress': change('修改成功', (order, { world, data, member }) =>
    changeAddress(world, order, addressOf(world, member(), data.addressId) ?? refuse(255, '地址不存在')),
  ),

  'GET orderPay/payMethod': ({ world, member }) => {
    // Called only for its refusal, as the methods themselves don't depend on the member.
    member()
    // The setting is a list joined by commas, and its order is the order of the methods in the
    // answer.
    return world.settings.pay_methods.split(',').map((payMethod) => ({ payMethod, ...METHODS[payMethod] }))
  },
  'GET orderPay/payInfo': (call) => {
    // `payInfo` gets the call directly and not an order from `ownOrder`, so the time rules are
    // applied here.
    keepTime(call.world)
    return payInfo(call, call.member())
  },
  'GET orderPay/checkConstructToPay': (call) => ({ ...payInfo(call, call.member()), payChannelType: 0 }),
  'GET orderPay/payPwdCheck': ({ member }) => member().payPwd !== '',
  'POST orderPay/doPay': pay,
  'POST orderPay/payExpressFee': pay,
  'GET orderPay/checkRedPacketExpired': (call) => {
    // One red packet past its end is enough to answer true, and the end itself counts as past. An
    // order without red packets gives false.
    const used = ownOrder(call).redPackets.map((one) => one.redPacketId)
    return {
      expired: call.world.redPackets.some((one) => used.includes(one.redPacketId) && one.validEndTime <= timeText()),
    }
  },
  'GET orderPay/paySuccess': (call) => {
    // One payment can cover several orders. All are counted, but the number and time sent are
    // those of the first.
    const orders = ownOrders(call).filter((order) => sameId(order.paySn, call.data.paySn))
    if (!orders.length) refuse(255, '订单不存在')
    const [{ orderSn, createTime }] = orders
    return { orderCount: orders.length, orderSn, orderGiftId: orderSn, createTime }
  },

  'GET orderInfo/timeList': (call) =>
    whole(
      call,
      PERIODS.map(([name], id) => ({ id, name })),
    ),
  'GET orderInfo/list': (call) => paged(call, listed(call)),
  'POST orderInfo/detail': (call) => orderDetail(call.world, ownOrder(call), originOf(call)),
  'POST orderComment/addOrderComment': change('评价成功！', (order, call) => reviewOrder(call, call.member(), order)),
  'GET hotelOrder/getHotelOrderCode': (call) => bookingCode(`${ownOrder(call).orderSn}${call.data.codeText}`),
  'GET after/sale/apply/applyInfo': (call) => {
    // Returns nothing if the state allows a request, which the app gets as a success without data.
    if (![20, 30, 40].includes(ownOrder(call).orderState)) refuse(255, '当前订单不支持申请售后')
  },

  'GET orderGift/cancelOrder': change('退款成功', (order, { world }) => {
    // The result isn't used. The call stands before the refund so that an exception from it leaves
    // the order unrefunded.
    giftOf(order, 1, 2, 3, 4)
    refundOrder(world, order, '买家申请退款')
  }),
  'GET orderGift/cancelGift': (call) => {
    // The gift's id is an order number: `orderPay/paySuccess` sends `orderSn` under the name
    // `orderGiftId`.
    takeBackGift(ownOrder(call, call.data.orderGiftId))
    return say('取消成功')
  },
  'GET orderGift/getExpressFee': (call) => giftFreight(call.world, ownOrder(call)),
  'GET orderGift/giveAgain': (call) => {
    const { lines } = ownOrder(call)
    // Goods that are gone or not in state 3 are skipped without a refusal, and the rest are still
    // added.
    const onSale = lines.filter((line) => productOf(call.world, line.productId)?.goods.state === 3)
    // Replaces the call's data for each line, so `addToCart` sees an ordinary request with that
    // product and number.
    for (const { productId, productNum } of onSale)
      addToCart({ ...call, data: { productId, number: productNum, cartType: 2 } })
    // Counts lines, not pieces: lines of 3 and 2 pieces give 2. With none added the call still
    // succeeds, with another message.
    return say(onSale.length ? '已加入礼品篮' : '商品已下架，去看看别的吧', { insertCartNum: onSale.length })
  },
  'GET orderInfo/giftSharePoster': (call) => ({ responseId: ownOrder(call).orderSn }),
  'GET orderInfo/giftShare': (call) => giveGift(ownOrder(call)),
  'GET orderInfo/getShareInfo': (call) => {
    const order = ownOrder(call)
    // A missing gift record is how an ordinary order is recognised here, and it is refused.
    const gift = giftRecord(call.world, order, originOf(call)) ?? refuse(255, '该订单不是礼品订单')
    return { ...gift, goodsName: order.lines[0].goodsName }
  },
} satisfies Routes
