import { activityRecordSave } from '@/api/statistics/front/activity'
import type { Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { session, useStore, type LoginRecord } from '@/store'
import { withoutNulls } from '@/utils/answers'
import { $loginGoPage } from '@/utils/navigation'
import { ofLastLogin, sayNothing } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { setHuoYueDu } from './activity'
import { endGuestCart, loginFailed } from './guestCart'
import { bindPromoter } from './promoter'

const reports = {
  activity: () => setHuoYueDu(),

  /** Reports that the member came through the short link of a topic page (专题). */
  topic({ memberId = 0 }: LoginRecord) {
    const relatedId = storage.get('saveShort')?.zhuangti_id
    if (relatedId) activityRecordSave({ recordType: 2, relatedId, memberId }).catch(sayNothing)
  },

  registration: () => ryxStatEvent({ behaviorType: 'reg' }),
}

interface Ending {
  /** 1 after an invitation by a promoter (推手). The promoter zone then shows whether the member was bound. */
  isTuiShou?: 0 | 1
  report?: keyof typeof reports
  /** Opens the next page. The default returns to the page that asked for the login. */
  leave?: () => void
}

/**
 * The last step of every login. `coming` is the member's record, or the request for it. If the user closes the login
 * page before the response, the member is signed in, but no other page opens. The caller must then reload the open
 * pages, as `useSubmit` does.
 */
export async function completeLogin(
  page: Pick<Page, 'later'>,
  coming: LoginRecord | Promise<LoginRecord>,
  { isTuiShou, report, leave = $loginGoPage }: Ending = {},
) {
  const record = await ofLastLogin(coming).catch(loginFailed)
  const store = useStore()
  session.begin(record)
  store.setUserType('member')
  store.setUserCenterData(withoutNulls(record))
  storage.set('ryx_login_time', Date.now())
  endGuestCart()
  store.login({ ...record, loginTime: Math.floor(Date.now() / 1000) * 1000 })
  void bindPromoter()
  storage.set('tuiShouBindStatus', (isTuiShou && record.spreaderMsg) || undefined)
  if (report) reports[report](record)
  page.later(0, leave)
  return 'leaving' as const
}
