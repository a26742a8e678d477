import { NO_PROMOTER, spreaderStoreStore } from '@/api/spreader/front/spreaderStore'
import { usePage } from '@/platform/page'
import { isSignedIn, openLogin } from '@/utils/login'
import type { Paging } from '@/utils/pagedList'
import { accepted, Refusal, reportFailure, reportLost } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

/** Returns whether the user is signed in. Guests are sent to the login, which returns to this page. */
export function requireZoneLogin() {
  if (isSignedIn()) return true
  openLogin({ returnTo: usePage() })
  return false
}

export const isNoPromoter = (failure: unknown) => failure instanceof Refusal && Number(failure.code) === NO_PROMOTER

/** Returns an action that runs only if the backend confirms that the member is a promoter. */
export function usePromoterOnly<Args extends unknown[]>(act: (...args: Args) => void) {
  const page = usePage()
  return useSubmit(
    async (...args: Args) => {
      await page.wait(accepted(spreaderStoreStore({})))
      if (page.isTop) act(...args)
    },
    { report: (failure) => (isNoPromoter(failure) ? reportFailure : reportLost)(failure) },
  )
}

/** Removes `pageSize` from a list's requests, because this zone's lists use the backend's page size. */
export const unsized =
  <Sent, Got>(call: (sent: Sent) => Got) =>
  (asked: Sent & Paging) =>
    call({ ...asked, pageSize: undefined })
