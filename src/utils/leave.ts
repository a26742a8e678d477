import appEvent, { hostRecord } from './app-event'
import { $back } from './navigation'

/** Back from a page that may be all that a host app has opened of this one. */
export function leavePage() {
  const host = hostRecord()
  if (host) appEvent.closeWebViewQel(host)
  else $back()
}
