import type { OrderAddress } from '@/api/member/front/memberAddress'

declare module '@/platform/page/events' {
  interface Exposed {
    /** Receives the address that was chosen in the address list. */
    changeAddress(address: OrderAddress): unknown
  }
}
