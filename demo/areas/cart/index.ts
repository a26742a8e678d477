import { defineArea } from '../../area'
import { fillCart, fillLongCart } from './seed'

export default defineArea({
  records: { carts: () => [] },
  states: {
    'full-cart': {
      about: 'Goods of four shops: one line over its stock, one sold out, one taken off sale',
      run: fillCart,
    },
    'cart-of-200': {
      about: 'A cart of 200 lines, for measuring',
      run: fillLongCart,
    },
  },
  openings: {
    '/pages/cart/cart': { state: 'full-cart' },
    '/pages/cart/cart_live': { state: 'full-cart' },
  },
})
