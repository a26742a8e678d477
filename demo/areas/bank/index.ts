/*
 * Connects the bank's pages to the demo: the hook serves them, and the listener completes an order
 * once the user has confirmed its receipt there. Confirmations with other codes pass through
 * without effect.
 */
import { defineArea } from '../../area'
import { receiveOrder } from '../order/orders'
import { ofOrder } from '../order/seed'
import { bankPage, RECEIPT } from './bank'

export default defineArea({
  hooks: { bank: { about: 'Shows the bank’s custody pages, for a signed request that the app posts', run: bankPage } },
  openings: {
    '/expackage/order/payCcb': { query: (world) => `${ofOrder(10, 'paySn')(world)}&fromQelApp=1` },
    '/expackage/order/pay_mp_to_mp': { query: (world) => `${ofOrder(10, 'paySn')(world)}&fromOrtherMp=1` },
    '/expackage/order/payFromWebview': { leadsTo: '/market/webview' },
    '/expackage/order/lcg_shou': {},
    '/expackage/order/lcg_mp': {},
    '/expackage/order/lcg_back_shou': {},
    '/expackage/order/lcg_back_yinlian_app': {},
    '/expackage/order/lcg_h5_pay_back': {},
  },
  on: {
    'bank-confirmed'(world, { trxCode, subject }) {
      // Gives false for another code and undefined for an unknown order, so the check below skips
      // both.
      const order = trxCode === RECEIPT && world.orders.find(({ orderSn }) => orderSn === subject.orderSn)
      if (order) receiveOrder(world, order)
    },
  },
})
