/*
 * Connects the seller's order pages to the rest of the demonstration. Moves of an after-sale case
 * become messages to the shop, and a bank confirmation of a trade password moves its case on. The
 * hooks stand in for the payment and for the courier, and hand the order they find to `payCourier`
 * or `reportStatus`, which do the checking. The openings search the world for an order or case
 * that suits each page.
 */
import { defineArea, type Opening } from '../../../area'
import { refuse, sameId } from '../../../core'
import type { World } from '../../../world'
import { caseAmong, orderOfCase, passTradePassword } from '../../afterSale/steps'
import { TRADE_PASSWORD } from '../../bank/bank'
import { storeOf } from '../../goods/find'
import { COURIER } from '../../logistics/logistics'
import type { Order } from '../../order/records'
import { SHOP } from '../home/seed'
import { tellSeller } from '../messages/tell'
import { payCourier, reportStatus, withCourier } from './deliver'
import { makeDesk } from './seed'

/**
 * Keyed by the after-sale state. A state without an entry sends no message.
 */
const NEWS: Record<number, [type: string, text: string]> = {
  100: ['seller_refund_news', '买家申请了退款，请在48小时内处理。'],
  101: ['seller_return_news', '买家申请了退货，请及时处理。'],
  102: ['seller_after_sale_news', '买家已寄回商品，请留意查收。'],
}

const ofOrder = (test: (order: Order) => unknown): Opening => ({
  side: 'seller',
  // Runs against the world it is given, so the page opens on the first order of the shop that
  // passes the test there.
  query(world) {
    const order = world.orders.find((one) => one.storeId === SHOP && test(one))
    return `orderSn=${order?.orderSn}&orderState=${order?.orderState}`
  },
})

/**
 * Type 3 is the one that `mustBeDeliverable` refuses, so a shop switched to it can no longer ship.
 */
const ofType = (webStoreType: number) => (world: World) => void (storeOf(world, SHOP)!.webStoreType = webStoreType)

export default defineArea({
  history: makeDesk,
  on: {
    'after-sale-moved'(world, one, at) {
      const [type, text] = NEWS[one.state] ?? []
      if (type) tellSeller(world, orderOfCase(world, one).storeId, text, { type, afsSn: one.afsSn }, at)
    },
    'bank-confirmed'(world, { trxCode, subject }) {
      // Other bank confirmations raise the same event, so the code is checked before a case is
      // looked up.
      if (trxCode === TRADE_PASSWORD) passTradePassword(world, caseAmong(world.afterSales, subject.afsSn))
    },
  },
  states: {
    'union-desk': {
      about: 'The demonstration shop is a union shop (对口帮扶馆), which can only view its orders',
      run: ofType(3),
    },
    'code-desk': { about: 'The demonstration shop is a restaurant with QR codes for its tables', run: ofType(100) },
  },
  hooks: {
    'courier-pay': {
      about: 'The shop pays a booked courier, by default the first unpaid one. The QR code for the payment leads here',
      fields: { osn: '' },
      run({ world, data }) {
        // With a number, `withCourier` searches bookings and deliveries alike. Without one, the
        // first order that holds a booking is taken, whatever its shop.
        const order = data.osn ? withCourier(world.orders, data.osn) : world.orders.find(({ booking }) => booking)
        payCourier(world, order ?? refuse(255, '没有待支付的配送单'))
        return { result: '支付成功' }
      },
    },
    courier: {
      about: `An order’s courier reports a status: ${Object.entries(COURIER)
        .map((one) => one.join(' '))
        .join('; ')}`,
      fields: { orderSn: '', status: '22' },
      run({ world, data }) {
        const order = world.orders.find(({ orderSn }) => sameId(orderSn, data.orderSn))
        // The default 22 is one of the `DELIVERED` statuses, after which `confirmCourier` accepts
        // the order.
        reportStatus(order ?? refuse(255, '没有这样的订单'), Number(data.status))
      },
    },
  },
  openings: {
    '/seller_order/index': { side: 'seller' },
    '/seller_order/search': { side: 'seller' },
    '/seller_order/detail': ofOrder(({ invoice, delivery }) => invoice && delivery),
    '/seller_order/deliverGoods': ofOrder(({ orderState, orderRemark }) => orderState === 20 && orderRemark),
    '/seller_order/logisticsDetail': ofOrder(({ delivery }) => delivery?.reports?.length === 3),
    '/seller_order/refundDetail': {
      side: 'seller',
      // The shop is read from the order behind the case, as in the message handler above.
      query: (world) =>
        `afsSn=${world.afterSales.find((one) => one.state === 102 && orderOfCase(world, one).storeId === SHOP)?.afsSn}`,
    },
    '/seller_account/index/lcg_login': { side: 'seller' },
    '/seller_account/index/lcg_back_index': { side: 'seller' },
  },
})
