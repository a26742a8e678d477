/*
 * Starts the world with reviews invented from its goods, which must exist first, and without any
 * shop reviews.
 */
import { defineArea } from '../../area'
import { ofOrder } from '../order/seed'
import { makeReviews } from './seed'

export default defineArea({
  records: { reviews: (world) => makeReviews(world.goods), shopReviews: () => [] },
  openings: {
    '/expackage/order/publishEvaluation': { query: ofOrder(40) },
    '/standard/product/evaluation': { query: 'productId=100101' },
  },
})
