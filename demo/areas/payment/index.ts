/*
 * Registers the payment area of the demo: an empty list of payments to begin with, states that
 * switch settings or the first member, hooks that stand in for payment apps, and pages to open.
 */
import { defineArea } from '../../area'
import { ofOrder } from '../order/seed'
import { payNotice } from './payment'
import { unionPayPage } from './unionPay'

export default defineArea({
  records: { payments: () => [] },
  states: {
    'all-payments': {
      about: 'The cashier also offers UnionPay and PayPal',
      run: ({ settings }) => void (settings.pay_methods = 'wx,alipay,balance,unionpay,paypal'),
    },
    'bank-custody': {
      about: 'Orders are paid through bank custody (存管), with another cashier and other methods',
      // `payInfo` turns this text into a number and sends it as `payChannelType`; at 0 the field
      // is left out.
      run: ({ settings }) => void (settings.pay_channel_type = '1'),
    },
    'free-pay': {
      about: 'Balance payments up to ¥100 need no password',
      // The limit is inclusive: 100.00 passes without a password, 100.01 does not.
      run: ({ members }) => void (members[0].freePayAmount = 100),
    },
    'no-pay-password': {
      about: 'The member has no payment password',
      run: ({ members }) => void (members[0].payPwd = ''),
    },
  },
  hooks: {
    'pay-notice': {
      about:
        'A payment app reports "success" or "refused". orderInfo must contain the trade number that the app was given',
      fields: { orderInfo: '', result: 'success' },
      // Any result other than these two words counts as paid.
      run: ({ world, data }) =>
        payNotice(world, data.orderInfo || data.payNo || '', !['refused', 'fail'].includes(data.result)),
    },
    'union-pay': { about: 'The UnionPay cashier, which the app opens', run: unionPayPage },
  },
  openings: {
    '/expackage/order/pay': { query: ofOrder(10, 'paySn') },
    '/expackage/order/lcg_back_yinlian': {},
    '/expackage/order/webviewYinLian': {},
  },
})
