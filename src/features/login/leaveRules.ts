import { hostRecord } from '@/components/goodsCard'
import appEvent from '@/utils/app-event'
import { $onBack } from '@/utils/common'

/** The rules may be all that a host app has opened of this one. */
export function leaveRules() {
  const host = hostRecord()
  if (host) appEvent.closeWebViewQel(host)
  else $onBack()
}
