import { SELLER_HOME } from '@/features/seller/shared/side'
import { router } from '@/platform/page'
import appEvent, { hostRecord } from '@/utils/app-event'

/** Back from a page of the side menu, which a host app may have opened by itself. */
export function toSellerHome(how: 'navigate' | 'relaunch') {
  const host = hostRecord()
  if (host) appEvent.closeWebViewQel(host)
  else router[how](SELLER_HOME)
}
