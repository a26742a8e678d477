import { expect, test, vi } from 'vitest'
import { useReceiveCoupon } from './useReceiveCoupon'

const data = { publishValue: 3.5, couponContent: '满10元可用' }

test.each([
  ['a random coupon shows what was drawn', 3, { state: 200, data }, data, [true]],
  ['another one shows nothing', 1, { state: 200, data }, null, [true]],
  ['a refusal has the list read again', 3, { state: 255, msg: '已抢完', data }, null, [false]],
  ['a lost answer changes nothing', 3, null, null, []],
])('%s', async (_, couponType, answer, shown, outcomes) => {
  vi.stubGlobal('fetch', async () => (answer ? new Response(JSON.stringify(answer)) : Promise.reject(new TypeError())))
  const heard: boolean[] = []
  const { receive, drawn } = useReceiveCoupon({ answered: (_coupon, taken) => heard.push(taken) })
  await Promise.all([receive({ couponId: 1, couponType }), receive({ couponId: 1, couponType })])
  expect([drawn.value, heard]).toEqual([shown, outcomes])
})
