import { parseAddress, router, type Address } from '@/platform/page'
import { returnToHost } from '@/utils/hostReturn'
import { SELLER_HOME } from './side'

/** Goes back to the open page `to`, which keeps its state. If it is not open, it replaces all pages. */
export function backTo(to: Address = SELLER_HOME) {
  if (!router.backTo(parseAddress(to).path)) router.relaunch(to)
}

/** Returns to the host app if that opened this page, else works like `backTo`. */
export function leave(to?: Address) {
  if (!returnToHost()) backTo(to)
}
