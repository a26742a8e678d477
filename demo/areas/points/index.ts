/*
 * Registers the points mall with the demo: its records, its payments, a hook that changes goods,
 * and sample queries for its pages. The seeds build on each other, since orders pick from the
 * goods and payments are made from the orders. When a payment settles, the listener finds its
 * order by `paySn` and moves it to paid.
 */
import { defineArea } from '../../area'
import { refuse, sameId } from '../../core'
import type { World } from '../../world'
import { payPointsOrder } from './orders'
import { LONG_SHIPPED, makePointsGoods, makePointsOrders, makePointsPayments } from './seed'

/** Returns the first goods that has specifications and costs money besides points. */
const withCash = ({ pointsGoods }: World) =>
  pointsGoods.find(({ specs, products }) => specs.length && products[0].cashPrice)!
const product = (world: World) => `productId=${withCash(world).defaultProductId}`

export default defineArea({
  records: { pointsLogs: () => [], pointsGoods: makePointsGoods, pointsOrders: makePointsOrders },
  adds: { payments: makePointsPayments },
  on: {
    'payment-settled': (world, { purpose, paySn }, at) => {
      // The event also reports payments of other areas. For those `order` is false, and for an
      // unknown `paySn` it is undefined, so both are passed over.
      const order = purpose === 'points' && world.pointsOrders.find((one) => one.paySn === paySn)
      if (order) payPointsOrder(order, at)
    },
  },
  hooks: {
    'points-goods': {
      about:
        'Changes one goods of the points mall, or all: "price" adds ¥1, "offer" makes the check before the next order report a changed offer, "off" withdraws the goods from sale',
      fields: { productId: '', change: 'price' },
      run({ world, data: { productId, change } }) {
        // An empty `productId` keeps all goods. An id selects the goods that owns the product, and
        // "price" then raises all products of that goods, not just the one named.
        const changed = world.pointsGoods.filter(
          ({ products }) => !productId || products.some((one) => sameId(one.productId, productId)),
        )
        if (!changed.length) refuse(255, '商品不存在')
        for (const goods of changed) {
          if (change === 'offer') goods.isOfferChanged = true
          else if (change === 'off') goods.state = 5
          else for (const one of goods.products) one.cashPrice = Number((one.cashPrice + 1).toFixed(2))
        }
      },
    },
  },
  openings: {
    '/standard/point/index/index': {},
    '/standard/point/product/detail': { query: product },
    '/standard/point/product/confirm_order': { query: (world) => `${product(world)}&number=1` },
    '/standard/point/product/pay': {
      // Takes the first unpaid order in the list, and needs at least one.
      query: ({ pointsOrders }) => `paySn=${pointsOrders.find(({ orderState }) => orderState === 10)!.paySn}`,
    },
    '/standard/point/order/list': {},
    '/standard/point/order/detail': { query: `orderSn=${LONG_SHIPPED}` },
    '/standard/point/order/lookLogistics': { query: `orderSn=${LONG_SHIPPED}` },
    '/standard/point/search/search': { query: 'keyword=茶' },
    '/standard/point/search/good_list': { query: 'labelId=2&type=more' },
  },
})
