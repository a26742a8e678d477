/*
 * Mounts the activity blocks under a fake clock, with one activity per case, and checks that they
 * call `onTurn` once, at the second when the activity begins or ends. The number in each case is
 * how many seconds after `NOW` that is.
 */
import { createApp, h } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import ActivityBlocks from './ActivityBlocks.vue'
import { goodsState, NOW } from './testing'

const HOUR = 3600
const at = (time: string) => `2026-05-10 ${time}`
const pin = { spellId: 7, goodsId: 1, spellPrice: 16, leaderPrice: 0, productPrice: 20, requiredNum: 3, state: 0 }
const presale = { type: 2, presellPrice: 18, productPrice: 20, endTime: at('13:00:30'), pre_run: 1 }

test.each([
  ['a pin group has begun, but not yet by the backend’s clock', { pinInfo: { ...pin, startTime: at('11:59:59') } }, 1],
  ['a pin group begins', { pinInfo: { ...pin, startTime: at('12:00:20') } }, 20],
  ['an announced pin group without a start ends', { pinInfo: pin }, HOUR],
  ['a presale begins in the middle of a minute', { preSellInfo: { ...presale, startTime: at('12:00:30') } }, 30],
])('the page reloads when %s', async (_, activity, seconds) => {
  vi.useFakeTimers({ now: NOW })
  const turned = vi.fn()
  const [[field, record]] = Object.entries(activity)
  // The hour left decides the third case, which has no start time and so turns after 3600 seconds.
  const state = goodsState({ [field]: { ...record, distanceEndTime: HOUR } })
  const place = document.createElement('div')
  const app = createApp(() => h(ActivityBlocks, { state, onTurn: turned }))
  app.mount(place)
  onTestFinished(() => (app.unmount(), void vi.useRealTimers()))
  expect(place.textContent).not.toContain('12:00:30')
  // Stops one second short, so that a reload that comes too early fails the test as well. If the
  // number is 1, no time passes here.
  await vi.advanceTimersByTimeAsync((seconds - 1) * 1000)
  expect(turned).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(turned).toHaveBeenCalledOnce()
})
