/*
 * Takes a points order from the first check through confirmation and submission to cancelling,
 * receipt or deletion. Check compares the prices the page showed with the current ones, and
 * confirm shows what the exchange will cost. Submit works the price out again, then takes the
 * points and stock and opens the payment. The later steps find the order through ownPointsOrder
 * and change or remove it.
 */
import type * as calls from '@/api/integral/front/orderOperate'
import { reasons } from '../../../areas/order/reasons'
import { openPayment, settle } from '../../../areas/payment/payment'
import { priceExchange, wanted } from '../../../areas/points/exchange'
import { changePoints } from '../../../areas/points/log'
import {
  cancelPointsOrder,
  newPointsOrder,
  ownPointsOrder,
  paymentFields,
  receivePointsOrder,
} from '../../../areas/points/orders'
import { cents, refuse, sameId, say, type Answers } from '../../../core'

export default {
  'POST v3/integral/front/integral/orderOperate/check': (call) => {
    call.member()
    const { goods, product } = wanted(call)
    const { cashPrice, integralPrice, productImage: image, specValues } = product
    const productList = [{ image, goodsName: goods.goodsName, specValues, price: cashPrice.toFixed(2) }]
    // Refuses with the reason and the current product, so the page can show what changed. It ends
    // the request, so code after a call does not run.
    const changed = (state: number, stateValue: string) => refuse(267, stateValue, { state, stateValue, productList })
    if (goods.isOfferChanged) {
      // The mark must be cleared before the refusal. The change is then reported once, and the
      // next check goes on to compare prices.
      goods.isOfferChanged = false
      changed(5, '商品促销信息发生变化')
    }
    // Cash is compared in cents, so "9.9" and 9.90 count as equal.
    if (cents(call.data.cashPrice) !== cents(cashPrice) || Number(call.data.integralPrice) !== integralPrice)
      changed(7, '商品价格发生变化')
  },
  'POST v3/integral/front/integral/orderOperate/confirm': (call) => {
    const member = call.member()
    const { goods, product, number, integral, cashAmount, integralList } = priceExchange(
      call,
      member,
      call.data.useIntegral,
    )
    const { productId, specValues, integralPrice, cashPrice, productImage: goodsImage } = product
    const { goodsName, isVirtualGoods, reserveNameList } = goods
    return {
      product: { productId, goodsImage, goodsName, specValues, integralPrice, cashPrice, buyNum: number },
      ...{ cashAmount, integralList, isVirtualGoods, reserveNameList },
      integralAmount: integral,
      memberIntegral: member.integral,
      isVatInvoice: isVirtualGoods === 1,
    }
  },
  'POST v3/integral/front/integral/orderOperate/submit': (call) => {
    const { world, data } = call
    const member = call.member()
    // The amounts are worked out again here, so submission does not depend on what the
    // confirmation page displayed.
    const exchange = priceExchange(call, member, data.integral)
    const { goods, product, number, integral, cashAmount } = exchange
    // An address of another member is treated as missing. Only goods with isVirtualGoods 1 need
    // one; for other goods the order may be made without it.
    const address = world.addresses.find(
      (one) => one.memberId === member.memberId && sameId(one.addressId, data.addressId),
    )
    if (goods.isVirtualGoods === 1 && !address) refuse(255, '请设置收货地址')
    const order = newPointsOrder(world, member.memberId, exchange, address)
    // Follows the goods' own list of fields, so extra entries in the request are ignored. A
    // missing optional value becomes '', and a missing required one refuses the order while points
    // and stock are still untouched.
    order.reserves = goods.reserveNameList.map(({ reserveNameId, reserveName, isRequired }) => {
      const { reserveValue = '' } = data.reserveInfoList?.find((one) => sameId(one.reserveNameId, reserveNameId)) ?? {}
      return isRequired && !reserveValue ? refuse(255, `请输入${reserveName}`) : { reserveName, reserveValue }
    })
    changePoints(world, member.memberId, -integral, { typeDesc: '积分兑换', description: `兑换${goods.goodsName}` })
    // Stock goes down and sales go up by the same number. An exchange of 2 with 10 in stock leaves
    // 8.
    product.productStock -= number
    goods.sales += number
    world.pointsOrders.unshift(order)
    const payment = openPayment(world, [], paymentFields(order))
    // An exchange paid fully with points has no cash left to collect, so its payment is settled at
    // once.
    if (!cashAmount) settle(world, payment, '')
    return { paySn: order.paySn }
  },
  'POST v3/integral/front/integral/orderOperate/cancel': (call) => {
    const reason = reasons.find(({ reasonId }) => sameId(reasonId, call.data.reasonId))
    // An unknown reasonId still cancels the order, with a general reason in place of the listed
    // one.
    cancelPointsOrder(call.world, ownPointsOrder(call, 10), reason?.content ?? '其他原因')
    return say('取消订单成功')
  },
  'POST v3/integral/front/integral/orderOperate/receive': (call) => {
    receivePointsOrder(ownPointsOrder(call, 30))
    return say('确认收货成功')
  },
  'POST v3/integral/front/integral/orderOperate/delete': (call) => {
    const { pointsOrders } = call.world
    // indexOf compares by identity, so ownPointsOrder has to return the stored order itself; with
    // a copy the index would be -1 and splice would remove the last order.
    pointsOrders.splice(pointsOrders.indexOf(ownPointsOrder(call, 0, 40)), 1)
    return say('删除订单成功')
  },
} satisfies Answers<typeof calls>
