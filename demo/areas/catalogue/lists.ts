/*
 * Maps sort values to comparators for goods cards. Number codes and column names with a direction
 * lead to the same two rules, sales or price.
 */
import { goodsCard } from '../goods/goods'

type Order = (a: ReturnType<typeof goodsCard>, b: ReturnType<typeof goodsCard>) => number

const bySales: Order = (a, b) => b.saleNum - a.saleNum

const byPrice: Order = (a, b) => a.goodsPrice - b.goodsPrice

export const sorts: Record<string, Order> = {
  1: bySales,
  3: byPrice,
  // Swapped arguments reverse the order, so the dearest goods come first.
  4: (a, b) => byPrice(b, a),
  5: bySales,
  'actual_sales asc': (a, b) => bySales(b, a),
  'actual_sales desc': bySales,
  'goods_price asc': byPrice,
  'goods_price desc': (a, b) => byPrice(b, a),
}
