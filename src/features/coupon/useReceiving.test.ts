/*
 * Holds back the response to a coupon request until the member has gone back to the shop page,
 * then checks that this page is invalidated exactly once.
 */
import { expect, test, vi } from 'vitest'
import type { CentreCoupon } from '@/api/promotion/front/coupon'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useReceiving } from './useReceiving'

test('if a coupon arrives after the user has left the coupon centre, the page in front reloads', async () => {
  let respond!: (response: Response) => void
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (respond = resolve)))
  router.relaunch('/pages/index/index')
  const shop = router.navigate('/standard/store/shopHomePage')!
  const invalidate = vi.spyOn(shop, 'invalidate')
  const { result } = onPage(() => useReceiving(() => {}), router.navigate('/coupon/couponCenter')!)
  const received = result.receive({ couponId: 1, couponType: 1 } as CentreCoupon)
  router.back()
  // Until the request is sent, `respond` is undefined and calling it throws, so `waitFor` tries
  // again.
  await vi.waitFor(() => respond(Response.json({ state: 200, data: null })))
  await received
  expect(invalidate).toHaveBeenCalledOnce()
})
