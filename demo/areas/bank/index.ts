import { defineArea } from '../../area'
import { receiveOrder } from '../order/orders'
import { bankPage, RECEIPT } from './bank'

export default defineArea({
  hooks: { bank: { about: 'The bank custody’s pages, to which the app posts a signed request', run: bankPage } },
  on: {
    'bank-confirmed'(world, { trxCode, subject }) {
      const order = trxCode === RECEIPT && world.orders.find(({ orderSn }) => orderSn === subject.orderSn)
      if (order) receiveOrder(world, order)
    },
  },
})
