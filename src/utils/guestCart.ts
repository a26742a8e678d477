import { storage } from '@/platform/storage'
import type { Amount, Id } from './types'

/* The cart of a guest. It is stored on the phone, and only this module writes it. */

const KEY = 'cart_list'

export interface GuestLine {
  buyNum: number
  goodsId: Id
  productId?: Id
  productImage?: string | null
  goodsName: string
  isChecked: Id
  productPrice?: Amount | null
  specValues?: string | null
  productStock?: Id | null
  unionStoreId?: Id | null
}

export interface GuestCart {
  storeCartGroupList: {
    storeId?: Id
    storeName?: string
    checkedAll: boolean
    promotionCartGroupList: { cartList: GuestLine[] }[]
  }[]
  checkedAll: boolean
  invalidList: unknown[]
}

/** A product, with the different field names that cards and decoration blocks use. */
export interface GuestGoods extends Pick<
  GuestLine,
  'goodsId' | 'goodsName' | 'productId' | 'specValues' | 'productStock' | 'unionStoreId'
> {
  defaultProductId?: Id
  goodsPrice?: Amount | null
  goodsPic?: string | null
  goodsImage?: string | null
  mainImage?: string | null
  storeId?: Id
  storeName?: string
}

export const readGuestCart = <Cart = GuestCart>() => storage.get<Cart>(KEY)
export const dropGuestCart = () => storage.remove(KEY)

export const keepGuestCart = (cart: { storeCartGroupList: unknown[] }) =>
  cart.storeCartGroupList.length ? storage.set(KEY, cart) : dropGuestCart()

export const guestLines = (): GuestLine[] =>
  (readGuestCart()?.storeCartGroupList ?? [])
    .flatMap((shop) => shop.promotionCartGroupList ?? [])
    .flatMap((group) => group.cartList ?? [])

const same = (a: unknown, b: unknown) => String(a) === String(b)

export function withMore(cart: GuestCart | undefined, goods: GuestGoods, buyNum = 1): GuestCart {
  const { storeId, storeName, goodsId, goodsName, goodsPrice, specValues, productStock, unionStoreId } = goods
  const line: GuestLine = {
    buyNum,
    goodsId,
    productId: goods.productId || goods.defaultProductId,
    productImage: goods.goodsPic || goods.goodsImage || goods.mainImage,
    goodsName,
    isChecked: 1,
    productPrice: goodsPrice,
    specValues,
    productStock,
    unionStoreId,
  }
  const next: GuestCart = { storeCartGroupList: [], checkedAll: true, invalidList: [], ...structuredClone(cart) }
  const shops = next.storeCartGroupList.filter((shop) => same(shop.storeId, storeId))
  const groups = shops.flatMap((shop) => shop.promotionCartGroupList)
  const held = groups.flatMap(({ cartList }) => cartList).filter(({ productId }) => same(productId, line.productId))
  if (held.length) held.forEach((one) => (one.buyNum += buyNum))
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

export const addAsGuest = (goods: GuestGoods, buyNum = 1) => keepGuestCart(withMore(readGuestCart(), goods, buyNum))
