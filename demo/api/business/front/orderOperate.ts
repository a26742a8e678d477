/*
 * Takes an order through checkout, the balance payment of a presale, cancelling, receipt and
 * deletion. For a new order the app calls `check`, `confirm` and `submit`, and `confirm` stores
 * the prices it showed so that a later check can notice a change. Routes for an existing order
 * find it first and then test its state before they change it. Several of them use `change`, which
 * is given the success message, the step and sometimes another way to find the order.
 */
import type * as calls from '@/api/business/front/orderOperate'
import { RECEIPT, signForBank } from '../../../areas/bank/bank'
import { balanceLines, complaintAbout, wantedBy, type Complaint } from '../../../areas/checkout/checkout'
import { confirmRecord } from '../../../areas/checkout/confirm'
import { addressOf, changeAddress, submit, submitBalance } from '../../../areas/checkout/submit'
import { productOf } from '../../../areas/goods/find'
import { deliveryWays } from '../../../areas/goods/goods'
import { priceNow } from '../../../areas/goods/goods'
import { cancelOrder, extendReceipt, isBalanceOpen, receiveOrder, refundOrder } from '../../../areas/order/orders'
import { change, ownOrder, ownOrders, sharedOrder } from '../../../areas/order/own'
import { reasons } from '../../../areas/order/reasons'
import { cents, refuse, sameId, say, yuan, type Answers, type Call } from '../../../core'

/**
 * Turns a complaint about the wished goods into a refusal. It never returns, since `refuse`
 * throws.
 */
function complain({ world, data }: Call, { lines = [], ...complaint }: Complaint): never {
  // Products that cannot be found any more are left out of the list.
  const productList = lines.flatMap(({ productId, buyNum }) => {
    const found = productOf(world, productId)
    if (!found) return []
    const { goods, product } = found
    const { productImage: image, specValues } = product
    // A promotion id that is missing, 0 or not a number becomes `undefined`, so the price is asked
    // for without a promotion.
    const price = yuan(cents(priceNow(world, product, Number(data.promotionId) || undefined)))
    return [{ productId, image, goodsName: goods.goodsName, specValues, buyNum, price }]
  })
  // The order of the spread matters: the empty lists are defaults that the complaint may replace,
  // and `productList` comes last with the full rows.
  refuse(267, complaint.stateValue, { unMergeStoreList: [], unMergeGoodsList: [], ...complaint, productList })
}

/** Returns the data for confirming the balance (尾款) of an order. */
function balanceRecord(call: Call) {
  const order = ownOrder(call)
  if (!isBalanceOpen(call.world, order)) refuse(255, '当前不在尾款支付时间内')
  // With `giftBuy`, the price contains no freight: the address of a gift is still unknown.
  const data: Call['data'] = { ...call.data, giftBuy: order.gift ? 1 : '' }
  // Without a usable address in the request, the one stored with the order is kept.
  const address = addressOf(call.world, call.member(), data.addressId) ?? order.address
  // Passes a copy of the call with the changed `data`, so the caller's own request stays as it
  // was.
  return confirmRecord({ ...call, data }, call.member(), balanceLines(call.world, order), address, order)
}

export default {
  'POST v3/business/front/orderOperate/check': (call) => {
    const complaint = complaintAbout(call, call.member(), wantedBy(call, call.member()))
    if (complaint) complain(call, complaint)
  },
  'POST v3/business/front/orderOperate/confirm': (call) => {
    const { world, data } = call
    const member = call.member()
    const { lines } = wantedBy(call, member)
    // Stops before the prices are stored, so an empty checkout does not wipe those of the last
    // one.
    if (!lines.length) refuse(255, '没有可以结算的商品')
    // There is one entry for each member, and a new confirmation replaces it whole. If salt was
    // shown at 10 and now costs 12, a check can compare the two.
    world.shownPrices.set(
      member.memberId,
      Object.fromEntries(lines.map((line) => [line.product.productId, line.price])),
    )
    return confirmRecord(call, member, lines, addressOf(world, member, data.addressId))
  },
  'POST v3/business/front/orderOperate/checkoutDeliveryType': ({ world, data }) => {
    // An order that starts from a QR code gets these two ways, whatever the goods are.
    if (Number(data.qrCodeId)) return ['3', '2']
    const sent = (data.productIdList ?? [])
      .flatMap((id) => productOf(world, id)?.goods ?? [])
      .filter((goods) => goods.isVirtualGoods === 1)
    // Only ways that all the goods allow are offered. If one product allows 1 and 2 and another
    // only 2, the answer is 2. Without goods of this kind, the answer is 2 as well.
    return sent.length ? ['1', '2'].filter((way) => sent.every((goods) => deliveryWays(goods).includes(way))) : ['2']
  },
  'POST v3/business/front/orderOperate/submit': (call) => ({ paySn: submit(call, call.member()).paySn }),
  'POST v3/business/front/orderOperate/balanceConfirm': balanceRecord,
  'POST v3/business/front/orderOperate/balanceSubmit': (call) => ({
    paySn: submitBalance(call, call.member(), ownOrder(call)).paySn,
  }),
  'POST v3/business/front/orderOperate/cancel': (call) => {
    // Orders from one checkout share a `parentSn` and are cancelled together. Those already at
    // state 0 are skipped, and if none is left the app is told to refresh.
    const orders = ownOrders(call).filter((order) => sameId(order.parentSn, call.data.parentSn) && order.orderState > 0)
    if (!orders.length) refuse(255, '订单状态已变化，请刷新后再试')
    // An unknown reason id does not stop the cancelling, and a general text is used.
    const reason = reasons.find((one) => sameId(one.reasonId, call.data.reasonId))?.content ?? '买家取消订单'
    for (const order of orders) {
      // A booking can still be cancelled after it was paid.
      if (order.orderState === 20 && order.isVirtualGoods === 5) refundOrder(call.world, order, reason)
      else cancelOrder(call.world, order, reason)
    }
    return say('订单已取消')
  },
  'POST v3/business/front/orderOperate/delete': change('删除成功', (order) => {
    // Only an order in one of these end states can be deleted, so an order in progress cannot
    // vanish from the member's list.
    if (![0, 40, 50].includes(order.orderState)) refuse(255, '订单还未完成，不能删除')
    // Sets a mark and keeps the order in the world's records.
    order.deleted = true
  }),
  'POST v3/business/front/orderOperate/receive': change(
    '收货成功！',
    (order, { world }) => receiveOrder(world, order),
    sharedOrder,
  ),
  'GET v3/business/front/orderOperate/getMobileCodeSign': (call) => {
    const { orderSn, orderState } = ownOrder(call)
    // State 30 is an order that was sent and not yet received, the only one whose receipt can be
    // signed for.
    if (orderState !== 30) refuse(255, '订单状态已变化，请刷新后再试')
    const { pageRetUrl } = call.data
    return signForBank({ trxCode: RECEIPT, title: '确认收货，并将货款付给商家', pageRetUrl, subject: { orderSn } })
  },
  'POST v3/business/front/orderOperate/delayRecieve': change('已延长3天收货时间', extendReceipt, sharedOrder),
  'POST v3/business/front/orderOperate/updateAddress': change('修改成功', (order, { world, data, member }) =>
    changeAddress(world, order, addressOf(world, member(), data.addressId) ?? refuse(255, '地址不存在')),
  ),
} satisfies Answers<typeof calls>
