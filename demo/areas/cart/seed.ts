/*
 * Fills the owner's cart for the demo states, either with chosen goods looked up by name or with
 * lines taken straight from the goods list. Both ways push to `world.carts` without clearing it,
 * so running a state twice adds its lines again.
 */
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { first } from '../order/seed'

const cart = (world: World, name: string, buyNum = 1, cartType = 1) => {
  const productId = first(world, name)
  // The `!` relies on `first` returning the id of a product that some goods in the world contain.
  const goods = world.goods.find((one) => one.products.some((product) => product.productId === productId))!
  const { goodsId, storeId } = goods
  const ids = { cartId: world.newId(), memberId: OWNER, goodsId, productId, storeId, unionStoreId: 0 }
  world.carts.push({ ...ids, cartType, buyNum, isChecked: 1, promotionId: 0, promotionType: 0 })
}

export function fillCart(world: World) {
  for (const name of ['沙瓤西红柿', '高山小白菜', '洛川红富士苹果', '手工桃酥', '老式洗衣皂']) cart(world, name, 2)
  cart(world, '井盐', 3)
  cart(world, '生蚝')
  cart(world, '铁皮水桶')
  cart(world, '高山云雾绿茶', 1, 2)
}

export function fillLongCart(world: World) {
  const all = world.goods
    .filter((goods) => goods.state === 3 && goods.isVirtualGoods === 1)
    .flatMap((goods) => goods.products)
  // With fewer than 200 matching products the cart is simply shorter.
  for (const { productId, goodsId } of all.slice(0, 200)) {
    const { storeId } = world.goods.find((goods) => goods.goodsId === goodsId)!
    const ids = { cartId: world.newId(), memberId: OWNER, goodsId, productId, storeId, unionStoreId: 0 }
    world.carts.push({ ...ids, cartType: 1, buyNum: 1, isChecked: 0, promotionId: 0, promotionType: 0 })
  }
}
