import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface Exposed {
    /** Loads a recharge anew. */
    getDetail(rechargeId: Id): unknown
  }
}
