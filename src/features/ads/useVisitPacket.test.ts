/*
 * Checks that the main button of a drawn red packet holds one wait on the page until the claim
 * status has arrived.
 */
import { expect, test, vi } from 'vitest'
import type { AdDetail } from '@/api/promotion/front/adLottery'
import { onPage } from '@/platform/page/testing'
import { useVisitPacket } from './useVisitPacket'

const drawn = { frontStatus: 8, isJoin: 1, isWin: 1, fairId: 1, storeId: 2 } as AdDetail
/**
 * `vi.mock` calls are moved above the other statements, so a mock that their factories read at
 * once must be hoisted too.
 */
const { check } = vi.hoisted(() => ({ check: vi.fn() }))
vi.mock('@/api/promotion/front/adRule', () => ({ adRuleFair: async () => ({ code: 200, data: {} }) }))
vi.mock('@/api/promotion/front/adLottery', () => ({
  adLotteryDetail: async () => ({ code: 200, data: drawn }),
  adLotteryCheckClaimStatus: check,
  // Without a session `startBrowse` returns early and sets no heartbeat.
  adLotteryBrowseStart: async () => ({ code: 200, data: null }),
  adLotteryBrowseEnd: async () => ({ code: 200, data: null }),
}))

test('a tap on "查看奖品" shows a loading indicator until the result is there', async () => {
  check.mockResolvedValue({ code: 200, data: {} })
  const { page, result, close } = onPage(useVisitPacket)
  // Loading a drawn ad opens the result by itself. Clear it, so that the second result can only
  // come from the tap.
  await vi.waitFor(() => expect(result.popup.value).toBe('result'))
  result.popup.value = ''

  let respond!: (answer: object) => void
  check.mockReturnValue(new Promise((resolve) => (respond = resolve)))
  result.goOn(drawn)
  expect(page.waits).toHaveLength(1)
  respond({ code: 200, data: {} })
  await vi.waitFor(() => expect(result.popup.value).toBe('result'))
  expect(page.waits).toHaveLength(0)
  close()
})
