/** What the plain claim form has taken down. */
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
