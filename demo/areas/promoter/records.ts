export interface SpreaderLabel {
  labelId: number
  labelName: string
  isShow: 0 | 1
}

/** Commission for one piece of a product. The two ratios are percentages that add up to 100. */
interface ProductCommission {
  productId: number
  commission: number
  firstRatio: number
  secondRatio: number
}

/** Goods that a shop offers to promoters. Deleting the record removes it from the zone and from promoters' shops. */
export interface SpreaderGoods {
  spreaderGoodsId: number
  storeId: number
  goodsId: number
  labelId: number
  /** Activity that the goods was offered with; both fields are 0 for none. */
  promotionType: number
  promotionId: number
  products: ProductCommission[]
  createTime: string
}

/** Promoter (推手), or a member who has applied to become one. */
export interface Spreader {
  memberId: number
  /** 1 under review, 2 a promoter, 3 refused. */
  state: 1 | 2 | 3
  failReason: string
  /** Goods in the promoter's own shop, newest first. */
  spreaderGoodsIds: number[]
}

/** Commission for a paid order of a bound member. Buyer, shop and amounts are in the order itself. */
export interface SpreaderOrder {
  orderSn: string
  /** The buyer's promoter, and the promoter above that one; 0 for none. */
  firstMemberId: number
  secondMemberId: number
  /** Sums of `lines` in yuan. */
  firstCommission: number
  secondCommission: number
  /** 1 frozen, 2 void, 3 settled. */
  commissionState: 1 | 2 | 3
  /** `first` and `second` are the commission for one piece. `pieces` excludes refunded pieces. */
  lines: { orderProductId: number; spreaderGoodsId: number; pieces: number; first: number; second: number }[]
}

declare module '../../world' {
  interface World {
    spreaderLabels: SpreaderLabel[]
    /** Newest first. */
    spreaderGoods: SpreaderGoods[]
    spreaders: Spreader[]
    /** Oldest first. */
    spreaderOrders: SpreaderOrder[]
  }
}
