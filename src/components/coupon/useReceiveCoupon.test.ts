/*
 * Runs the real request code against a stubbed `fetch` and compares what `drawn` holds and what
 * `answered` heard.
 */
import { expect, test, vi } from 'vitest'
import { useReceiveCoupon } from './useReceiveCoupon'

const data = { publishValue: 3.5, couponContent: '满10元可用' }

test.each([
  ['after taking a random coupon, its amount is shown', 3, { state: 200, data }, data, [[3.5, true]]],
  ['after taking any other coupon, nothing is shown', 1, { state: 200, data }, null, [[1, true]]],
  ['after a refusal, the list has to reload', 3, { state: 255, msg: '已抢完', data }, null, [[1, false]]],
  ['a failed request changes nothing', 3, null, null, []],
])('%s', async (_, couponType, answer, shown, outcomes) => {
  // Without an answer, `fetch` rejects as on a network failure. That is no `Refusal`, so
  // `answered` stays silent.
  vi.stubGlobal('fetch', async () => (answer ? new Response(JSON.stringify(answer)) : Promise.reject(new TypeError())))
  const heard: unknown[] = []
  const coupon = { couponId: 1, couponType, publishValue: 1 }
  const { receive, drawn } = useReceiveCoupon<typeof coupon>({
    answered: ({ publishValue }, taken) => heard.push([publishValue, taken]),
  })
  // Two calls at once act as a double tap, yet `answered` may run only once.
  await Promise.all([receive(coupon), receive(coupon)])
  expect([drawn.value, heard]).toEqual([shown, outcomes])
})
