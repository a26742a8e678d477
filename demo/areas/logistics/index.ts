/*
 * Registers the opening of the tracking page, with a query for order 30.
 */
import { defineArea } from '../../area'
import { ofOrder } from '../order/seed'

export default defineArea({
  openings: {
    '/expackage/order/lookLogistics': { query: ofOrder(30) },
  },
})
