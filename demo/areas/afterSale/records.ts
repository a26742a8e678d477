export interface ReturnAddress {
  contactName: string
  telphone: string
  areaInfo: string
  address: string
}

/** The case of one order line; an application for several lines opens one for each. */
export interface AfterSale {
  afsSn: string
  orderSn: string
  orderProductId: number
  /** 1 return and refund, 2 exchange, 3 refund only. */
  afsType: number
  /** One of `STATES`. */
  state: number
  returnNum: number
  /** What the buyer gets, with `returnExpressFee` and without `orderCashbackAmount`. */
  returnMoneyAmount: number
  returnExpressFee: number
  orderCashbackAmount: number
  applyReasonContent: string
  afsDescription: string
  applyImageList: string[]
  applyTime: string
  /** The case moves on by itself then; empty where nobody is waited for. */
  deadline: string
  /** Milliseconds at which the platform agrees by itself; 0 while it waits for its hook. */
  rulesAt: number
  completeTime: string
  storeRemark: string
  platformRemark: string
  /** The buyer has asked the platform. */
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
    /** After every step, the application included. */
    'after-sale-moved': AfterSale
  }
}
