import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface Exposed {
    /** Loads this recharge again. */
    getDetail(rechargeId: Id): unknown
  }
}
