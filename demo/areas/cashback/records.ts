/** A cashback activity (排队免单). Orders can only join its queue if it is also in `activities`. */
export interface Cashback {
  promotionId: number
  activityName: string
  banner: string
  /** 1 lists goods, 2 shops. */
  activityType: 1 | 2
  /** Ids of the activity's goods or shops. */
  listedIds: number[]
  startTime: string
  endTime: string
  /** Places in the queue. The first place is rewarded first. */
  queue: Place[]
}

export interface Place {
  /** Empty while the place waits for an order. */
  orderSn: string
  /** 0 for an invented buyer. */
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
