import { router } from '@/platform/page'
import appEvent, { hostRecord } from './app-event'
import { $back } from './navigation'

/** Closes what a host app has opened of this one. False where there is none, or where a look must end at the page below. */
export function returnToHost() {
  const host = hostRecord()
  if (!host || router.pages.some(({ aside }) => aside)) return false
  appEvent.closeWebViewQel(host)
  return true
}

/** Back from a page that may be all that a host app has opened of this one. */
export function toHostOrBack() {
  if (!returnToHost()) $back()
}
