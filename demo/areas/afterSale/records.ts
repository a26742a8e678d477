export interface ReturnAddress {
  contactName: string
  telphone: string
  areaInfo: string
  address: string
}

/** An after-sale case (售后) for one order line. An application for several lines opens one case for each. */
export interface AfterSale {
  afsSn: string
  orderSn: string
  orderProductId: number
  /** 1 return and refund, 2 exchange, 3 refund only. */
  afsType: number
  /** A key of `STATES`. */
  state: number
  returnNum: number
  /** Refund to the buyer. It includes `returnExpressFee`, but not `orderCashbackAmount`. */
  returnMoneyAmount: number
  returnExpressFee: number
  orderCashbackAmount: number
  applyReasonContent: string
  afsDescription: string
  applyImageList: string[]
  applyTime: string
  /** When the case moves on automatically; empty in states without a time limit. */
  deadline: string
  /** When the platform agrees automatically, in milliseconds; 0 if it does not. */
  rulesAt: number
  completeTime: string
  storeRemark: string
  platformRemark: string
  /** Whether the buyer has asked the platform to decide (平台介入). */
  intervened: boolean
  returnAddress?: ReturnAddress
  parcel?: { expressName: string; expressNumber: string; sentAt: number }
  /** Oldest first. */
  logs: { state: number; content: string; remark: string; createTime: string }[]
}

declare module '../../world' {
  interface World {
    /** Oldest first. */
    afterSales: AfterSale[]
  }
  interface Events {
    /** The buyer has opened the case, or the case has moved to another state. */
    'after-sale-moved': AfterSale
  }
}
