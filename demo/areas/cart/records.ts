export interface CartLine {
  cartId: number
  memberId: number
  /** 1 normal, 2 gift basket, 3 restaurant table. Special pages use other types. */
  cartType: number
  goodsId: number
  productId: number
  storeId: number
  unionStoreId: number
  buyNum: number
  isChecked: 0 | 1
  promotionId: number
  promotionType: number
  /** Where the buyer found the goods: 2 is a live room, whose id is the `businessKey`. */
  businessType?: number
  businessKey?: string
}

declare module '../../world' {
  interface World {
    carts: CartLine[]
  }
}
