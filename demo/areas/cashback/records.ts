/** A cash-back activity as its page shows it. The one that can be bought from is among the `activities`, too. */
export interface Cashback {
  promotionId: number
  activityName: string
  banner: string
  /** 1 lists goods, 2 shops. */
  activityType: 1 | 2
  /** Of its goods or shops. */
  listedIds: number[]
  startTime: string
  endTime: string
  /** In the order of the rewards. */
  queue: Place[]
}

export interface Place {
  /** Empty while the place waits for an order. */
  orderSn: string
  /** 0 for a buyer of long ago. */
  memberId: number
  memberName: string
  amount: number
  addTime: string
  /** Empty until the reward is paid. */
  receiveTime: string
}

declare module '../../world' {
  interface World {
    cashbacks: Cashback[]
  }
}
