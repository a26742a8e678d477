import { expect, test } from 'vitest'
import { goodsState, inActivity, type Activity } from '../testing'
import { couponBase } from './coupons'

test.each<[Activity, number]>([
  ['seckill', 12],
  ['presale by deposit', 18],
  ['presale in full', 18],
  ['activity price announced', 15],
  ['pin', 14],
  ['ladder', 4],
])('the estimate of a goods in %s starts from its price there', (activity, price) => {
  expect(couponBase(inActivity(activity))).toBe(price)
})

test('without a leader price the group price counts; other goods leave it to the backend, except for a stay', () => {
  const { pinInfo } = inActivity('pin')
  expect(couponBase(inActivity('pin', { pinInfo: { ...pinInfo!, leaderPrice: 0 } }))).toBe(16)
  expect(couponBase(goodsState())).toBeUndefined()
  expect(couponBase(goodsState({ calendarData: [{ useDate: '2026-05-10', periodPrice: '9.00' }] }))).toBe(20)
})
