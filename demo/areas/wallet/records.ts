/** Red packet won at a shop, or platform coin (墟币). Both can pay for goods. */
export interface RedPacket {
  redPacketId: number
  memberId: number
  /** 1 cash of one shop, 2 one piece of a product, 3 a platform coin. */
  redPacketType: 1 | 2 | 3
  title: string
  /** Shop activity in which it was won; 0 for a coin. */
  activityId: number
  /** Market day (赶墟日) that gave the coin. */
  fairName: string
  storeId: number
  productId: number
  amount: number
  availableAmount: number
  validStartTime: string
  validEndTime: string
  /** Daily period in which it can be used, as "HH:mm". */
  usageStartTime: string
  usageEndTime: string
}

export interface PacketFlow {
  flowId: number
  redPacketId: number
  /** 1 received, 2 used, 3 expired. */
  flowType: 1 | 2 | 3
  amount: number
  flowTime: string
  statusText?: string
}

export interface Recharge {
  rechargeId: number
  /** Also the `paySn` of its payment. */
  rechargeSn: string
  memberId: number
  payAmount: number
  /** 1 unpaid, 2 paid. */
  payState: 1 | 2
  rechargeName: string
  tradeSn: string
  createTime: string
}

export interface CashAccount {
  accountId: number
  memberId: number
  accountCode: 'ALIPAY' | 'WXPAY'
  accountNumber: string
  accountName: string
}

export interface Withdrawal {
  cashId: number
  cashSn: string
  memberId: number
  cashAmount: number
  serviceFee: number
  /** 1 under review, 2 approved, 3 refused, 4 closed. */
  state: 1 | 2 | 3 | 4
  failReason: string
  receiveState: 0 | 1
  receiveType: CashAccount['accountCode']
  receiveAccount: string
  receiveName: string
  wxType: '' | 'APP' | 'MINIAPP'
  applyTime: string
  finishTime: string
}

export interface BalanceLog {
  logId: number
  memberId: number
  /** A value of `BALANCE`. */
  type: number
  /** 1 income, 2 expense. */
  state: 1 | 2
  /** Always positive; `state` says whether money was added. */
  changeValue: number
  freezeValue: number
  description: string
  createTime: string
  /** When the added money expires; empty if it does not. */
  expireTime: string
}

declare module '../../world' {
  interface World {
    redPackets: RedPacket[]
    cashAccounts: CashAccount[]
    /** This list and the next three are sorted newest first. */
    balanceLogs: BalanceLog[]
    packetFlows: PacketFlow[]
    recharges: Recharge[]
    withdrawals: Withdrawal[]
  }
}
