/*
 * Checks `priceOrder` against a tiny world with two shops and one full reduction. The helpers take
 * yuan, while the expected dues are in cents: first one per shop, then the total. A second table
 * checks the messages with which points are refused.
 */
import { expect, test } from 'vitest'
import type { World } from '../../world'
import type { Coupon } from '../coupon/records'
import type { Goods, Product } from '../goods/records'
import type { Store } from '../shop/records'
import { dueOf, dueOfAll, FULL_REDUCTION, priceOrder, type Choice, type Line, type Offer } from './pricing'

/**
 * The cast hides missing fields: whatever pricing reads beyond these is undefined.
 */
const store = (storeId: number, more: Partial<Store>) =>
  ({ storeId, expressFee: 8, freeFreightFrom: 69, ...more }) as unknown as Store
/**
 * As text, the two times enclose every timestamp of the years between, so the reduction is
 * running. A total of 240 reaches both levels and gets only the higher: 24000 - 2500 = 21500.
 */
const world = {
  stores: [store(1, {}), store(2, { expressFee: 6, freeFreightFrom: 59 })],
  fullDiscounts: [
    {
      storeId: 1,
      promotionType: 201,
      startTime: '2000',
      endTime: '3000',
      levels: [
        { fullValue: 100, minusValue: 10 },
        { fullValue: 200, minusValue: 25 },
      ],
    },
  ],
  settings: {
    integral_cash_out_is_enable: '1',
    integral_conversion_ratio: '100',
    integral_use_lowest_amount: '20',
    integral_max_deduct_rate: '10',
  },
} as unknown as World

/**
 * The price doubles as the goods id, which is how `forPear` finds the line of 30 yuan.
 */
const line = (storeId: number, yuan: number, number = 1, promotionType = FULL_REDUCTION): Line => {
  const goods = { goodsId: yuan, storeId, categoryId: 7, isVirtualGoods: 1 } as Goods
  // Rounding is needed because 19.99 * 100 falls just short of 1999.
  return { goods, product: {} as Product, number, price: Math.round(yuan * 100), promotionType, promotionId: 0 }
}
const offer = (
  code: string,
  storeId: number,
  publishValue: number,
  limitQuota: number,
  more: Partial<Coupon> = {},
): Offer => ({
  code,
  value: publishValue,
  coupon: {
    storeId,
    couponType: 1,
    publishValue,
    limitQuota,
    useType: 1,
    goodsIds: [],
    cateIds: [],
    ...more,
  } as Coupon,
})
const small = offer('small', 1, 3, 20)
const large = offer('large', 1, 12, 88)
/**
 * Takes a tenth off: of 3333 + 6665 = 9998 cents that is 1000, split into 333 and 667. The first
 * shop then adds 800 freight, which gives 3800 and 5998.
 */
const tenth = offer('tenth', 0, 9, 0, { couponType: 2 })
/**
 * Worth more than the goods: it takes off the 3000 cents of the line, and the freight of 800
 * remains.
 */
const huge = offer('huge', 0, 500, 0)
const forPear = offer('pear', 1, 5, 30, { useType: 2, goodsIds: [30] })

// Points are capped at a tenth of what coupons leave: 9000 - 1200 = 7800 allows 780, so 700 points
// pass and 7100 is due.
test.each<[string, Line[], Offer[], Choice, number[], number]>([
  ['freight is due below the free amount', [line(1, 68.99)], [], {}, [7699], 7699],
  ['no freight from the free amount on', [line(1, 69)], [], {}, [6900], 6900],
  ['more freight to far provinces', [line(1, 30)], [], { cityCode: 'CN031001000' }, [5000], 5000],
  ['the highest full reduction (满减) that the total reaches', [line(1, 60, 4)], [], {}, [21500], 21500],
  ['no full reduction for activity goods', [line(1, 60, 4, 104)], [], {}, [24000], 24000],
  ['the best coupon is chosen automatically', [line(1, 90)], [small, large], { auto: true }, [7800], 7800],
  [
    'the chosen coupon instead of the best',
    [line(1, 90)],
    [small, large],
    { auto: true, storeCoupons: { 1: 'small' } },
    [8700],
    8700,
  ],
  ['no coupon after the buyer has cleared it', [line(1, 90)], [small, large], {}, [9000], 9000],
  [
    'a coupon below its threshold has no effect',
    [line(1, 19.99)],
    [small],
    { storeCoupons: { 1: 'small' } },
    [2799],
    2799,
  ],
  [
    'a coupon for a single goods also applies in a larger order',
    [line(1, 30), line(1, 50)],
    [forPear],
    { auto: true },
    [7500],
    7500,
  ],
  [
    'a platform discount is divided between two shops, to the cent',
    [line(1, 33.33), line(2, 66.65)],
    [tenth],
    { platformCoupon: 'tenth' },
    [3800, 5998],
    9798,
  ],
  ['a large coupon leaves the freight to pay', [line(1, 30)], [huge], { auto: true }, [800], 800],
  [
    'points apply after coupons',
    [line(1, 90)],
    [large],
    { auto: true, integral: 700, memberIntegral: 700 },
    [7100],
    7100,
  ],
  ['a gift has no freight', [line(1, 30)], [], { noFreight: true }, [3000], 3000],
  [
    'points chosen before the pickup still apply without freight',
    [line(1, 15)],
    [],
    { integral: 100, memberIntegral: 100, noFreight: true },
    [1400],
    1400,
  ],
])('%s', (_, lines, offers, choice, dues, total) => {
  const price = priceOrder(world, lines, offers, choice)
  expect([price.stores.map((one) => dueOf(one)), dueOfAll(price)]).toEqual([dues, total])
})

// Each case breaks one rule only. In the last, a tenth of 90 yuan is 9 yuan, or 900 points at 100
// per yuan.
test.each([
  [{ integral: 300, memberIntegral: 200 }, '积分不足'],
  [{ integral: 150, memberIntegral: 9000 }, '积分须为100的整数倍'],
  [{ integral: 1000, memberIntegral: 9000 }, '本单最多可用900积分'],
])('points are refused for %o: %s', (choice, msg) => {
  expect(() => priceOrder(world, [line(1, 90)], [], choice)).toThrow(expect.objectContaining({ msg }))
})
