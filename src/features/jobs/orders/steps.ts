/*
 * Carries out what a user can do with a job order: cancel it, confirm its completion, open its
 * review, or chat with customer service. The two `send` functions just return the checked request
 * and leave messages and reloading to their caller. The chat handles its own sign-in, loading and
 * failure text.
 */
import { memberGetInfo } from '@/api/member/front/member'
import { settingGetSettings } from '@/api/system/front/setting'
import { cancelOrder, employeeComplete, employerComplete } from '@/api/workcore/wc'
import { router, usePage } from '@/platform/page'
import { useStore } from '@/store'
import { isSignedIn } from '@/utils/login'
import { openChat } from '@/utils/openChat'
import { accepted, isOk, ofSameMember } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { failsWith, signInFor, withRequestId } from '../shared/client'

export const sendCancellation = (orderId: Id, reason: string) =>
  accepted(
    withRequestId('wc_order_cancel', orderId, reason, (requestId) => cancelOrder({ orderId, reason, requestId })),
  )

export const sendCompletion = (orderId: Id, isEmployer: boolean) =>
  accepted((isEmployer ? employerComplete : employeeComplete)({ orderId }))

export const openReview = (orderId: Id, role: number) =>
  router.navigate({ path: '/wc/review/index', query: { orderId, role } })

export function useServiceChat() {
  const page = usePage()
  const store = useStore()
  // Kept between taps, so the settings are not requested again once a name or logo is known.
  let service: (string | null)[] = []

  async function readService() {
    const answer = await settingGetSettings({ names: 'platform_customer_service_name,platform_customer_service_logo' })
    if (isOk(answer) && answer.data) service = answer.data
  }
  async function readMember() {
    const answer = await ofSameMember(memberGetInfo())
    if (isOk(answer) && answer.data) store.setUserCenterData(answer.data)
  }

  return useSubmit(
    async () => {
      if (!isSignedIn()) return signInFor(page.path, page.query)
      // Both requests run at once, and each is skipped if its data is already there. An
      // unsuccessful answer for the settings leaves `service` empty: the chat then opens with
      // blank texts, and the next tap asks again.
      await Promise.all([service.some(Boolean) || readService(), store.userCenterData.memberId || readMember()])
      // The user may have left the page during the requests, and a chat must not open over another
      // page.
      if (router.current === page) openChat({ storeId: 0, storeName: service[0] ?? '', storeLogo: service[1] ?? '' })
    },
    { report: failsWith('操作失败', '客服加载失败，请稍后重试') },
  )
}
