import { defineArea } from '../../area'
import { takeCoupon } from './coupons'
import { makeCoupons } from './seed'

export default defineArea({
  records: { coupons: (world) => makeCoupons(world.goods), memberCoupons: () => [] },
  history(world) {
    const [owner] = world.members
    const held = ['新人见面礼', '赶墟日满减', '果园老客券', '买菜券', '点心券']
    for (const coupon of world.coupons.filter((one) => held.includes(one.couponName))) takeCoupon(world, coupon, owner)
  },
  states: {
    'no-coupons': {
      about: 'Nobody holds a coupon',
      run: (world) => void (world.memberCoupons = []),
    },
  },
})
