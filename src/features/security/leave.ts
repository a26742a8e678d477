import { router, type Page } from '@/platform/page'
import { $back } from '@/utils/navigation'

/** Ends a page whose change was saved; the personal page, if it led here, reads its fields anew. */
export function leaveChanged(page: Page, afterMs: number) {
  const { below } = router
  if (page.query.from === 'middle' && below?.path === '/user_middle/user/info') below.exposed.getMmeberInfo?.()
  page.later(afterMs, $back)
  return 'leaving'
}
