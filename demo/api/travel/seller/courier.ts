/*
 * Answers a shop's requests around courier deliveries: cargo sizes, a price quote, whether a city
 * is served, payment, and confirming or cancelling. The payment, confirm and cancel handlers first
 * find the order through withCourier among the results of shopOrders. Payment takes two calls:
 * doPay returns a QR code as base64 JPEG with the seconds left, then travelPayStatus is polled and
 * moves the booking's poll counter towards paid.
 */
import sharp from 'sharp'
import type * as calls from '@/api/travel/seller/courier'
import { placesIn, regionName } from '../../../areas/address/regions'
import {
  cancelCourier,
  CARGO,
  confirmCourier,
  isUnpaid,
  payCourier,
  withCourier,
} from '../../../areas/seller/orders/deliver'
import { shopOrders } from '../../../areas/seller/orders/own'
import { appLink, qrCode } from '../../../codes'
import { refuse, sameId, say, whole, type Answers } from '../../../core'

const NOT_SERVED = '舟山市'
/** After this many status requests the payment counts as paid, even if nobody has scanned the QR code. */
const POLLS = 4

export default {
  'GET v3/travel/seller/mobile/freightSpec/list': (call) => whole(call, CARGO),
  'POST v3/travel/seller/mobile/freightSpec/getPriceByAddress': ({ data }) => {
    const cargo = CARGO.find(({ id }) => sameId(id, data.id)) ?? refuse(255, '货物规格不存在')
    const [from, to] = [data.startAddress, data.destinationAddress].map((address) => placesIn(address).slice(0, 3))
    // Compares the two addresses level by level, over at most three levels. With two levels equal
    // the base price is 12, and cargo id 3 adds (3 - 1) * 5 = 10, so the quote is 22. With nothing
    // in common the base is 30.
    const shared = from.filter((place, level) => place === to[level]).length
    return { price: [30, 18, 12, 6][shared] + (cargo.id - 1) * 5 }
  },
  'GET v3/travel/seller/mobile/disparkCity/checkDisparkCityOpen': ({ data }) => ({
    deliverCityOpenFlag: regionName(data.deliverCityCode) !== NOT_SERVED,
  }),
  'POST v3/travel/seller/mobile/distance/pay/doPay': async (call) => {
    const { osn } = call.data
    const order = withCourier(shopOrders(call), osn)
    const booking = isUnpaid(order, osn) ? order.booking! : refuse(255, '配送单已支付')
    const code = await qrCode(appLink(call, `demo/courier-pay?osn=${osn}`))
    return {
      remainingPaymentTime: Math.max(0, Math.round((booking.payUntil - Date.now()) / 1000)),
      needPayAmount: Number(booking.delivery.payAmount).toFixed(2),
      payData: (await sharp(code).jpeg().toBuffer()).toString('base64'),
    }
  },
  'GET v3/travel/seller/mobile/distance/pay/travelPayStatus': (call) => {
    const { osn } = call.data
    const order = withCourier(shopOrders(call), osn)
    // The counter rises only while the booking is unpaid. Counting from 0, the fourth request
    // reaches POLLS and pays, and the answer below checks again, so that same request already
    // reports hadPay.
    if (isUnpaid(order, osn) && ++order.booking!.polls >= POLLS) payCourier(call.world, order)
    return { hadPay: !isUnpaid(order, osn) }
  },
  'POST v3/travel/seller/mobile/freightOrder/confirm': (call) => {
    confirmCourier(withCourier(shopOrders(call), call.data.logisticsOrderNo))
    return say('确认成功')
  },
  'POST v3/travel/seller/mobile/freightOrder/cancel': (call) => {
    cancelCourier(withCourier(shopOrders(call), call.data.logisticsOrderNo))
    return say('配送订单已取消')
  },
} satisfies Answers<typeof calls>
