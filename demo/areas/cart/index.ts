/*
 * Registers the cart records, which start as an empty list, and two states that fill them. Both
 * cart pages open with the cart of six shops.
 */
import { defineArea } from '../../area'
import { fillCart, fillLongCart } from './seed'

export default defineArea({
  records: { carts: () => [] },
  states: {
    'full-cart': {
      about: 'The cart has goods of six shops: one line is sold out, one is no longer for sale',
      run: fillCart,
    },
    'cart-of-200': {
      about: 'The cart has 200 lines, to measure speed',
      run: fillLongCart,
    },
  },
  openings: {
    '/pages/cart/cart': { state: 'full-cart' },
    '/pages/cart/cart_live': { state: 'full-cart' },
  },
})
