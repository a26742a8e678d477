/*
 * Registers the checkout's starting records, a hook that makes submitted orders fail, and the
 * queries for opening two pages directly.
 */
import { defineArea } from '../../area'

export default defineArea({
  records: { shownPrices: () => new Map(), failingSubmits: () => 0 },
  hooks: {
    'fail-submit': {
      about: 'The next submitted order is accepted, but then fails',
      // Running it twice adds 2. `void` discards the assignment's value.
      run: ({ world }) => void (world.failingSubmits += 1),
    },
  },
  openings: {
    '/expackage/order/confirmOrder': { query: 'goodsId=1001&productId=100101&numbers=1&ifcart=2' },
    '/standard/product/gift': { query: 'goodsId=1001&productId=100101&numbers=1&ifcart=2&giftBuy=1' },
  },
})
