/*
 * Checks what `useCase` shows to the receiver of a gift before and after the session knows the
 * member.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { session } from '@/store/session'
import { useCase } from './useCase'

vi.mock('@/api/business/front/afterSale', () => ({
  afterSaleDetail: async () => ({ state: 200, data: { giftOrderType: 2, giftMemberId: 7 } }),
}))

test("the receiver of a gift never sees its price, not even before the member's record has loaded", async () => {
  session.begin({ access_token: 'a', refresh_token: 'r' })
  const { load, view } = onPage(() => useCase()).result
  // Without loaded data `view` has the same two false values, so the next check would prove
  // nothing if it ran earlier.
  await vi.waitFor(() => expect(load.data).toBeDefined())
  expect(view.value).toEqual({ amounts: false, actions: false })
  session.keepMember({ memberId: 7 })
  expect(view.value).toEqual({ amounts: false, actions: true })
})
