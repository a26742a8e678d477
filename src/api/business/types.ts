type Id = number | string
type Amount = number | string

/** The freight still due on a gift order. */
export interface GiftFee {
  expressFee: Amount
  giftId: Id
  /** What was paid for the order before. */
  orderPayVOList?: { payAmount: Amount; paymentName: string; callbackTime: string }[] | null
}

/** What a payment was for; a gift order's fields only when it paid one order. */
export interface PaidOrder {
  orderCount: number
  orderSn: string
  orderGiftId: Id
  createTime: string
}

/** Why goods cannot be bought as asked. */
export interface CheckRefusal {
  /** 7: prices changed, 5: the promotion changed. */
  state: number
  stateValue: string
  productList: { image: string; goodsName: string; specValues?: string; price?: Amount }[]
}
