export interface CartLine {
  cartId: number
  memberId: number
  /** 1 normal, 2 gift basket, 3 catering table, further types as their pages need them. */
  cartType: number
  goodsId: number
  productId: number
  storeId: number
  unionStoreId: number
  buyNum: number
  isChecked: 0 | 1
  promotionId: number
  promotionType: number
}

declare module '../../world' {
  interface World {
    carts: CartLine[]
  }
}
