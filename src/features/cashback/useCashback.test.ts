/*
 * Runs the composable on a test page with fixed answers and a fake clock that passes the
 * activity's start.
 */
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useCashback } from './useCashback'

vi.mock('@/api/promotion/front/cashback', () => {
  const answer = (data: object) => async () => ({ state: 200, data })
  return {
    cashbackIndex: answer({ startTime: '2026-03-01 08:00:00', endTime: '2026-03-02 08:00:00' }),
    cashbackGoodsList: answer({ list: [] }),
    cashbackStoreList: answer({ list: [] }),
  }
})

test('if the activity starts while its page is open, its goods can be opened without a reload', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-01 07:59:58') })
  const { result: cashback, close } = onPage(useCashback)
  await cashback.activity.reload()
  expect(cashback.countdownText.value).toBe('活动未开始')
  // The clock moves from 07:59:58 to 08:00:01, so the hint becomes empty without a second
  // `reload`. `openGoods` then navigates instead of showing the hint in a dialog.
  await vi.advanceTimersByTimeAsync(3000)
  const opens = vi.spyOn(router, 'navigate').mockReturnValue(null)
  cashback.openGoods({ goodsId: 1, defaultProductId: 2 } as never)
  expect(opens).toHaveBeenCalledOnce()
  close()
  vi.useRealTimers()
})
