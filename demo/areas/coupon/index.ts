/*
 * Creates the coupons from the goods and gives the first member a starting set through
 * `takeCoupon`, so the usual limits and counters apply. The `no-coupons` state empties the copies
 * again.
 */
import { defineArea } from '../../area'
import { isRunning, takeCoupon } from './coupons'
import { APPOINTED, ENDED, makeCoupons } from './seed'

export default defineArea({
  records: { coupons: (world) => makeCoupons(world.goods), memberCoupons: () => [] },
  history(world) {
    const [owner] = world.members
    const held = ['新人见面礼', '赶墟日满减', '果园老客券', '买菜券', '点心券']
    for (const coupon of world.coupons.filter((one) => held.includes(one.couponName))) takeCoupon(world, coupon, owner)
    for (const coupon of world.coupons.filter((one) => !isRunning(one))) {
      // A string is the message that no copy could be given. `receiveTime` moves back to the
      // coupon's start, because `heldCoupon` counts a `cycle` from it.
      const copy = takeCoupon(world, coupon, owner)
      if (typeof copy !== 'string')
        Object.assign(copy, { useState: coupon.couponId === ENDED ? 2 : 3, receiveTime: coupon.effectiveStart })
    }
  },
  states: {
    'no-coupons': {
      about: 'No member has a coupon',
      run: (world) => void (world.memberCoupons = []),
    },
  },
  openings: {
    '/coupon/couponCenter': {},
    '/coupon/myCoupon': {},
    '/coupon/index': { query: `couponId=${APPOINTED}` },
    '/redPacket/myRedPacket': { state: 'red-packets' },
  },
})
