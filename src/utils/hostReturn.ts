import { router } from '@/platform/page'
import appEvent, { hostRecord } from './app-event'
import { $back } from './navigation'

/** Closes this app to return to the host app. False without one, or if a form may be open below an `aside` page. */
export function returnToHost() {
  const host = hostRecord()
  if (!host || router.pages.some(({ aside }) => aside)) return false
  appEvent.closeWebViewQel(host)
  return true
}

/** Returns to the host app, or else goes back one page. */
export function toHostOrBack() {
  if (!returnToHost()) $back()
}
