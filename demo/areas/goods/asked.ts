import { paged, refuse, type Call } from '../../core'
import { goodsOf, productOf } from './find'
import { defaultProduct, goodsCard } from './goods'
import type { Goods } from './records'

/** Returns the goods and product of a call: by `productId`, else the default product of `goodsId`. */
export function wanted({ world, data }: Call) {
  const found = productOf(world, data.productId)
  if (found) return found
  const goods = goodsOf(world, data.goodsId) ?? refuse(255, '商品不存在或已下架')
  return { goods, product: defaultProduct(goods) }
}

export const cards = (call: Call, rows: Goods[]) =>
  paged(
    call,
    rows.map((goods) => goodsCard(call.world, goods, call.guest())),
  )
