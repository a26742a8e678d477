/*
 * Checks that the reminder switch does not send a second request while the result of the first is
 * unknown. The mocked request first answers 504, which counts as an unknown outcome, and then 200.
 */
import { expect, test, vi } from 'vitest'
import { activities, goodsState } from '../testing'
import { useReminder } from './useActivities'

const isRemind = vi.hoisted(() => vi.fn())
vi.mock('@/api/promotion/front/seckill', () => ({ seckillIsRemind: isRemind }))

test('after a lost response, the next tap on the reminder reloads its state instead of switching it off', async () => {
  const info = activities['seckill announced'][1].secKillInfo
  const state = goodsState({ secKillInfo: info })
  const renew = vi.fn(async () => void (state.secKillInfo = { ...info, isRemind: true }))
  const tap = useReminder({ state, requireMember: () => true, getGoodsDetailDynamic: renew })
  isRemind.mockResolvedValue({ state: 504 })
  await tap()
  await tap()
  expect([isRemind.mock.calls.length, state.secKillInfo!.isRemind]).toEqual([1, true])

  // The reload has replaced the seckill record, so it is no longer the doubted one, and this tap
  // sends a request again.
  isRemind.mockResolvedValue({ state: 200 })
  await tap()
  expect(state.secKillInfo!.isRemind).toBe(false)
})
