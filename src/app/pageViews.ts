import { hasConsent } from '@/features/boot/start'
import { router } from '@/platform/page'
import { globalData } from '@/utils/globalData'
import { ryxStatEvent, updateStatCommonProperty } from '@/utils/stat'

const REPORT_AFTER_MS = 3000

/** Pages for which no 'pv' event is sent. Most of them report a view of their goods or shop instead. */
const OWN_REPORT = [
  '/pages/index/guidePage',
  '/standard/product/detail',
  '/standard/store/shopHomePage',
  '/standard/store/storeIntroduction',
  '/standard/store/productSearch',
  '/extra/tshou/goods/detail',
  '/pages/index/topic',
]

export function reportPageViews() {
  const base = globalData.apiUrl.slice(0, -1)
  const report = (to: { path: string }, from: { path: string }) => {
    const addresses = { pageUrl: base + to.path, referrerPageUrl: base + from.path }
    // Send no statistics before the user has consented.
    if (!hasConsent()) return
    if (OWN_REPORT.includes(to.path)) updateStatCommonProperty(addresses)
    else setTimeout(() => ryxStatEvent({ behaviorType: 'pv', ...addresses }), REPORT_AFTER_MS)
  }
  report(router.current, { path: '' })
  router.afterMove(report)
}
