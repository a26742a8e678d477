import { parseAddress, router, type Address } from '@/platform/page'
import { returnToHost } from '@/utils/hostReturn'
import { SELLER_HOME } from './side'

/** Back to that page as it was left; where it does not lie below, it is opened alone. */
export function backTo(to: Address = SELLER_HOME) {
  if (!router.backTo(parseAddress(to).path)) router.relaunch(to)
}

/** The same from a page that a host app may have opened by itself. */
export function leave(to?: Address) {
  if (!returnToHost()) backTo(to)
}
