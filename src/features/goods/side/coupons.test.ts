/*
 * Checks which price the coupon estimate starts from in each activity and outside of them. The
 * amounts differ between most activities, so a mixed-up branch gives a wrong number.
 */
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
])('in the activity "%s" the estimated price is calculated from %i', (activity, price) => {
  expect(couponBase(inActivity(activity))).toBe(price)
})

test('without a leader price, the estimate uses the group price; without an activity, only a stay needs a price', () => {
  const { pinInfo } = inActivity('pin')
  expect(couponBase(inActivity('pin', { pinInfo: { ...pinInfo!, leaderPrice: 0 } }))).toBe(16)
  expect(couponBase(goodsState())).toBeUndefined()
  // The day costs 9.00, but the expected base is the product's own price, 20.
  expect(couponBase(goodsState({ calendarData: [{ useDate: '2026-05-10', periodPrice: '9.00' }] }))).toBe(20)
})
