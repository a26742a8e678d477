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
  /** 7: prices changed, 5: the promotion changed, 8 to 11: the goods cannot be paid together. */
  state: number
  stateValue: string
  productList: { image: string; goodsName: string; specValues?: string; price?: Amount; buyNum?: number }[]
  /** Names of the shops (8) or goods (9) that must be paid apart. */
  unMergeStoreList?: string[]
  unMergeGoodsList?: string[]
}

/** A promotion that a cart line may take part in. */
export interface LinePromotion {
  goodsPromotionId: Id
  promotionId: Id
  promotionType: number
  /** Parts to stress stand in angle brackets. */
  promotionDes: string
}

export interface CartLine {
  /** A guest's line has none. */
  cartId?: Id
  goodsId: Id
  productId: Id
  goodsName: string
  productImage?: string
  specValues?: string
  specInfo?: string
  productPrice: Amount
  buyNum: number
  productStock?: number | null
  /** 1 can be bought, 3 more than the stock is in the cart. */
  productState?: number
  isChecked: number
  unionStoreId?: Id | null
  /** 1: goods of a bank's discount activity. */
  ccbType?: number
  /** 2: sold on consignment. */
  goodsType?: number
  promotionId?: Id
  promotionType?: number
  promotionList?: LinePromotion[]
  /** Set by the cart: a count to tap stands for the number box, or not, whatever the price. */
  isShowBigNumBox?: boolean
}

export interface CartShop {
  storeId: Id
  storeName: string
  /** The shop that is shown and opened when the goods are sold through it. */
  unionStoreId?: Id | null
  unionStoreName?: string | null
  checkedAll: number | boolean
  /** Nothing of the shop can be bought. */
  lackAll?: boolean
  hasCoupon?: boolean
  promotionCartGroupList: { promotionDes?: string; cartList: CartLine[] }[]
}

export type InvalidLine = Pick<
  CartLine,
  'goodsId' | 'productId' | 'goodsName' | 'productImage' | 'specValues' | 'unionStoreId'
>

export interface CartRecord {
  storeCartGroupList: CartShop[]
  /** What can no longer be bought. */
  invalidList: InvalidLine[]
  checkedAll: boolean
  /** Of the selected lines. */
  totalAmount: string
  totalCheck: number
}

/** A payment that is due. */
export interface PayInfo {
  paySn: string
  /** 3 ready to pay, 2 the submit has failed, else not decided. */
  dealState: number
  needPay?: Amount
  orderAmount?: Amount
  balanceAvailable?: Amount
  /** 2: paid through the bank's own channel. */
  payChannelType?: number
  paymentCode?: string
}

export interface PayMethod {
  /** "wx", "alipay", "unionpay", "balance" or "paypal". */
  payMethod: string
  payMethodName: string
  payType: string
}

export interface PayRequest {
  payType: string
  payMethod: string
  source: string
  paySn: string
  /** 1: through the bank's custody. */
  payChannelType?: number
  /** Where the bank's own page leads back to. */
  pageRetUrl?: string
  /** Empty when the amount needs no password. */
  payPwd?: string
  giftId?: string
}

export interface PayAnswer {
  /** "redirect": `payData` is an address to open, "autopost": a document to show, else what the payment app is given. */
  actionType?: string | null
  payData: any
  orderId?: string | null
}

/** The way of a parcel that the buyer sent back. */
export interface AfsTrace {
  expressName?: string
  expressNumber?: string
  goodsImage?: string
  routeList?: { remark: string; acceptTime: string }[] | null
}

export interface OrderComment {
  orderSn: string
  description: number
  deliverSpeed: number
  serviceAttitude: number
  goodsCommentInfoList: {
    goodsId: Id
    productId: Id
    orderProductId: Id
    score: number
    content: string
    /** Stored paths, joined by ",". */
    image: string
  }[]
}
