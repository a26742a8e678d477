export interface Depository {
  storeId: number
  /** 0 in order, 6 refused. */
  userSts: number
  /** 1 while the approval is still to be announced. */
  popState: number
}

declare module '../../../world' {
  interface World {
    /** Read one with `depositoryOf`. */
    depositories: Depository[]
  }
}
