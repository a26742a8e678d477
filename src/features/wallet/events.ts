import type { Id } from '@/utils/types'

declare module '@/platform/page/events' {
  interface Exposed {
    /** Reloads the page with this recharge. */
    getDetail(rechargeId: Id): unknown
  }
}
