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
  /** Where it was found: 2 is a live, whose id is the key. */
  businessType?: number
  businessKey?: string
}

declare module '../../world' {
  interface World {
    carts: CartLine[]
  }
}
