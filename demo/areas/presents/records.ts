/** Address from the simple claim form at `/gift/index`. */
export interface GiftAddress {
  receiverName: string
  mobile: string
  address: string
}

declare module '../../world' {
  interface World {
    giftAddresses: GiftAddress[]
  }
}
