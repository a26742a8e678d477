import { plainId } from '../../core'
import type { World } from '../../world'

// These functions run for every card and order line, so they convert the id once, not for each compared row.
const numberOf = (id: unknown) => Number(plainId(id))

export function goodsOf(world: World, goodsId: unknown) {
  const id = numberOf(goodsId)
  return world.goods.find((row) => row.goodsId === id)
}

export function storeOf(world: World, storeId: unknown) {
  const id = numberOf(storeId)
  return world.stores.find((row) => row.storeId === id)
}

export function productOf(world: World, productId: unknown) {
  const id = numberOf(productId)
  const isIt = (row: { productId: number }) => row.productId === id
  for (const goods of world.goods) {
    const product = goods.products.find(isIt) ?? goods.formerProducts?.find(isIt)
    if (product) return { goods, product }
  }
}
