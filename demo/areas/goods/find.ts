import { sameId } from '../../core'
import type { World } from '../../world'

export const goodsOf = (world: World, goodsId: unknown) => world.goods.find((row) => sameId(row.goodsId, goodsId))
export const storeOf = (world: World, storeId: unknown) => world.stores.find((row) => sameId(row.storeId, storeId))
export const productOf = (world: World, productId: unknown) => {
  for (const goods of world.goods) {
    const product = goods.products.find((row) => sameId(row.productId, productId))
    if (product) return { goods, product }
  }
}
