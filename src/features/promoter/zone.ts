import { NO_PROMOTER, spreaderStoreStore } from '@/api/spreader/front/spreaderStore'
import { usePage } from '@/platform/page'
import { isSignedIn, openLogin } from '@/utils/login'
import type { Paging } from '@/utils/pagedList'
import { accepted, Refusal, reportFailure, reportLost } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

/** Sends a guest to the login, which leads back. The page goes on loading behind it. Answers whether a member is here. */
export function enterZone() {
  if (isSignedIn()) return true
  openLogin({ returnTo: usePage() })
  return false
}

export const isNoPromoter = (failure: unknown) => failure instanceof Refusal && Number(failure.code) === NO_PROMOTER

/** An action that runs once the backend has said that the member is a promoter. */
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

/** The zone's lists leave the size of a page to the backend. */
export const unsized =
  <Sent, Got>(call: (sent: Sent) => Got) =>
  (asked: Sent & Paging) =>
    call({ ...asked, pageSize: undefined })
