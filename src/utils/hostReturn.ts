import { router } from '@/platform/page'
import appEvent, { hostRecord } from './app-event'
import { $back } from './navigation'

/** Returns to the host app by closing this app. False without a host app, or if an `aside` page may cover a form. */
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
