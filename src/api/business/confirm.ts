type Id = number | string
type Amount = number | string

/** A coupon that the order may use, of a shop or of the platform. */
export interface OrderCoupon {
  couponCode: string
  /** The backend has taken it for this order. */
  checked?: boolean
  /** What it takes off. */
  discount: Amount
  /** 1 full reduction, 2 discount, else a random amount. */
  couponType: number
  value: Amount
  content?: string
  couponName: string
  useTypeValue?: string
  /** "from~to" */
  useTime?: string
  description?: string | null
  limitReceive?: number
}

export interface OrderPacket {
  redPacketId?: Id
  redPacketIds?: Id[]
  /** 1 cash of a shop, 2 one piece of a goods, 3 platform coins. */
  redPacketType: number
  checked?: boolean
  amount: Amount
  availableAmount?: Amount
  /** What it pays of this order. */
  selectedAmount?: Amount
  remainSeconds?: number
  scopeText?: string
  /** 1: for all goods. */
  applicableProductType?: number
  applicableGoodsNames?: string[]
  usageTimeText?: string
  validStartTime?: string
  validEndTime?: string
  productImage?: string
  goodsName?: string
  storeName?: string
  specValues?: string
}

export interface OrderProduct {
  productId: Id
  goodsName: string
  image: string
  specValues?: string
  buyNum: number
  price: Amount
  promotionId?: Id
  promotionType?: number
  /** Where the goods can be picked up. */
  deliveryAddress?: string
  deliveryPhone?: string
  deliveryAreaInfo?: string
}

export interface StoreGroup {
  storeId: Id
  storeName: string
  /** The shop through which the goods are sold, where it is another one. */
  unionStoreId?: Id
  unionStoreName?: string
  productList: OrderProduct[]
  sendProductList?: { goodsName: string; num: number }[]
  goodsAmount: Amount
  expressFee?: Amount
  totalDiscount: Amount
  /** Without the freight. */
  totalAmount: Amount
  availableCouponList?: OrderCoupon[]
  redPocketCouponList?: OrderCoupon[]
  /** 1 a shop coupon, 2 a red packet that works like one, else none. */
  selectedCouponType?: number
  redPacketList?: OrderPacket[]
  /** Most pieces that red packets can pay for; 0 for no limit. */
  redPacketMaxQuantity?: number
}

export interface ReserveField {
  reserveNameId: Id
  reserveName: string
  /** 1 mobile, 2 ID card, 3 number, 4 text, 5 e-mail. */
  reserveType: number
  isRequired: number
  reserveValue?: string
}

/** A priced order. */
export interface ConfirmRecord {
  storeGroupList: StoreGroup[]
  availableCouponList?: OrderCoupon[]
  /** With the freight. */
  totalAmount: Amount
  isVatInvoice?: boolean
  /** Amounts of points that may pay. */
  integralList?: number[]
  /** Points per yuan. */
  integralScale?: number
  memberIntegral?: number
  cashbackAmount?: Amount
  cartRecommendGoods?: string
  /** The one of the deposit, when the balance is due. */
  userDeliveryType?: number
  /** 1 physical, 2 virtual, 3 on display, 4 bought at the shop, 5 redeemed there. */
  isVirtualGoods?: number
  reserveNameList?: ReserveField[]
  orderReserveList?: ReserveField[]
  promotionType?: number
  presellInfo?: {
    /** 2: paid in full. */
    type: number
    /** 101 deposit, 102 balance. */
    presellState: number
    firstPrice?: Amount
    secondPrice?: Amount
    firstMoney?: Amount
    secondMoney?: Amount
    firstExpand?: Amount
    finalDiscount?: Amount
    remainStartTime?: string
  }
  ladderGroupInfo?: {
    ladderGroupState: number
    firstPrice?: Amount
    secondPrice?: Amount
    advanceDeposit?: Amount
    remainAmount?: Amount
    ladderLevel?: number
    discount?: Amount
  }
  productPeriodInfo?: { useDateStart: string; useDateEnd: string; dayCount: number; totalPeriodPrice: Amount }
  productPeriodRecordList?: { useDateStart: string; useDateEnd: string; roomCount: number; periodPrice: Amount }[]
}

export interface SubmitAnswer {
  paySn: string
  /** Regions that the goods are not sent to, when that is why the order was refused. */
  forbidProvinceInfo?: { provinceName: string; cityName: string }[]
}
