import type { OrderAddress } from '@/api/member/front/memberAddress'

declare module '@/platform/page/events' {
  interface Exposed {
    /** Takes the address that was chosen in the list. */
    changeAddress(address: OrderAddress): unknown
  }
}
