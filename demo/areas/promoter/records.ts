export interface SpreaderLabel {
  labelId: number
  labelName: string
  isShow: 0 | 1
}

/** What one piece of a product pays; the two ratios are percents that add up to 100. */
interface ProductCommission {
  productId: number
  commission: number
  firstRatio: number
  secondRatio: number
}

/** A goods that its shop has put up for promoters. Removing the record takes it out of the zone and of all shops. */
export interface SpreaderGoods {
  spreaderGoodsId: number
  storeId: number
  goodsId: number
  labelId: number
  /** The activity that it was put up with; both 0 for none. */
  promotionType: number
  promotionId: number
  products: ProductCommission[]
  createTime: string
}

/** A promoter, or a member who has applied. */
export interface Spreader {
  memberId: number
  /** 1 under review, 2 a promoter, 3 refused. */
  state: 1 | 2 | 3
  failReason: string
  /** The promoter's own shop, newest first. */
  spreaderGoodsIds: number[]
}

/** The commission of a bound member's paid order. Its shop, buyer, amount and activity are the order's. */
export interface SpreaderOrder {
  orderSn: string
  /** The buyer's promoter, and that one's own; 0 where there is none. */
  firstMemberId: number
  secondMemberId: number
  /** Sums over `lines`. */
  firstCommission: number
  secondCommission: number
  /** 1 frozen, 2 void, 3 settled. */
  commissionState: 1 | 2 | 3
  /** `first` and `second` are of one piece; `pieces` are those that were not refunded. */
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
