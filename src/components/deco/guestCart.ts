/*
 * Adds one piece of a goods item to the cart in storage under `cart_list`. Lines are grouped by
 * shop, then by promotion group.
 */
import { storage } from '@/platform/storage'
import type { Id } from '@/utils/types'
import type { DecoGoods } from './types'

interface GuestLine {
  buyNum: number
  goodsId: Id
  productId?: Id
  productImage?: string
  goodsName: string
  isChecked: 1
  productPrice?: DecoGoods['goodsPrice']
}

interface GuestShop {
  storeId?: Id
  storeName?: string
  checkedAll: boolean
  promotionCartGroupList: { cartList: GuestLine[] }[]
}

/** What a visitor put into the cart before signing in. */
export interface GuestCart {
  storeCartGroupList: GuestShop[]
  checkedAll: boolean
  invalidList: unknown[]
}

/**
 * Compares as strings, so that an id matches whether it is a number or text: 5 equals '5'.
 */
const same = (a: unknown, b: unknown) => String(a) === String(b)

/**
 * Returns a new cart. If the shop's groups hold the product, its `buyNum` goes from 1 to 2.
 * Another product of that shop joins the first group, and a product of a new shop gets its own
 * shop entry.
 */
export function withOneMore(cart: GuestCart | undefined, goods: DecoGoods): GuestCart {
  const { storeId, storeName, goodsId, goodsName, goodsPrice } = goods
  const line: GuestLine = {
    buyNum: 1,
    goodsId,
    productId: goods.productId || goods.defaultProductId,
    productImage: goods.goodsPic || goods.goodsImage || goods.mainImage,
    goodsName,
    isChecked: 1,
    productPrice: goodsPrice,
  }
  // The deep copy keeps the given cart unchanged, although counts and lists are modified below.
  const next: GuestCart = cart ? structuredClone(cart) : { storeCartGroupList: [], checkedAll: true, invalidList: [] }
  const shops = next.storeCartGroupList.filter((shop) => same(shop.storeId, storeId))
  const groups = shops.flatMap((shop) => shop.promotionCartGroupList)
  const held = groups.flatMap(({ cartList }) => cartList).filter(({ productId }) => same(productId, line.productId))
  if (held.length) held.forEach((one) => one.buyNum++)
  else if (groups.length) groups[0].cartList.push(line)
  else
    next.storeCartGroupList.push({
      storeId,
      storeName,
      checkedAll: true,
      promotionCartGroupList: [{ cartList: [line] }],
    })
  return next
}

/**
 * Reads, extends and writes back the whole cart.
 */
export function addAsGuest(goods: DecoGoods) {
  storage.set('cart_list', withOneMore(storage.get('cart_list'), goods))
}
