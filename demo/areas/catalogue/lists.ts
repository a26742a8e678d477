import type { Call } from '../../core'
import { goodsCard } from '../goods/goods'

type Order = (a: ReturnType<typeof goodsCard>, b: ReturnType<typeof goodsCard>) => number

const bySales: Order = (a, b) => b.saleNum - a.saleNum

const byPrice: Order = (a, b) => a.goodsPrice - b.goodsPrice

export const sorts: Record<string, Order> = {
  1: bySales,
  3: byPrice,
  4: (a, b) => byPrice(b, a),
  5: bySales,
  'actual_sales asc': (a, b) => bySales(b, a),
  'actual_sales desc': bySales,
  'goods_price asc': byPrice,
  'goods_price desc': (a, b) => byPrice(b, a),
}

export const brands = ({ world }: Call) => {
  const names = [...new Set(world.goods.map((goods) => goods.brandName).filter(Boolean))]
  return names.map((brandName, at) => ({
    brandId: at + 1,
    brandName,
    imageUrl: '/img/logo/market-red.svg',
    brandDesc: '平台自营品牌',
    brandInitial: 'X',
  }))
}
