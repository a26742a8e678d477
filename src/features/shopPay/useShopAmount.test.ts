/*
 * Tests how an amount typed in a shop is priced, with the pricing request replaced by promises
 * that each test settles by hand. Every request is appended to `asked`, so its index is its place
 * in the order of sending, and a test can answer late, out of order or with a failure. The array
 * is shared, so the later tests empty it first.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { session } from '@/store'
import { LoginExpired } from '@/utils/request'
import { useShopAmount } from './useShopAmount'

/**
 * Hoisted because `vi.mock` factories are moved above the imports and need this array to exist.
 */
const asked = vi.hoisted(() => [] as { sent: object; answer: (answer: object | Promise<object>) => void }[])
vi.mock('@/api/business/front/orderOperate', () => ({
  orderOperateConfirm: (sent: object) => new Promise((answer) => asked.push({ sent, answer })),
}))
// Cash-back requests get a fixed answer, so the tests steer only the pricing.
vi.mock('@/api/promotion/front/cashback', () => ({ cashbackProductCashInfo: async () => ({ state: 255 }) }))

/**
 * Coupon 'P' counts as applied only with a discount: `priced(10)` gives `checked` true, which
 * `Number` turns into 1, and `priced(0)` gives false.
 */
const priced = (totalDiscount: number) => ({
  state: 200,
  data: {
    totalDiscount,
    storeGroupList: [{ storeId: 1 }],
    availableCouponList: [{ couponCode: 'P', discount: 10, checked: totalDiscount > 0 }],
  },
})

test('a late price for an earlier amount is ignored, and a new amount removes the coupons', async () => {
  const { result: amount, close } = onPage(useShopAmount)
  amount.moneyPut('0.29')
  const first = amount.isPriced()
  // `isPriced` sends the request at once, without waiting for the typing delay. 0.29 * 100 is
  // slightly below 29 in floating point, so this also checks that no cent is lost.
  expect(asked[0].sent).toMatchObject({ number: 29, source: 1, storeInfoList: [] })
  asked[0].answer(priced(0))
  expect(await first).toBe(true)

  amount.choosePlatformCoupon('P')
  expect(asked[1].sent).toMatchObject({ source: 2, platformCouponCode: 'P' })
  amount.moneyPut('29')
  const second = amount.isPriced()
  asked[2].answer({ state: 255, msg: '繁忙' })
  // This answer belongs to the request that the new amount has cancelled. Neither its discount nor
  // its coupon may appear.
  asked[1].answer(priced(10))
  expect(await second).toBe(false)
  expect([amount.payMoney.value, amount.coupons.value.platform.code]).toEqual(['29.00', ''])

  // The failed price is still wanted, so asking again sends a fourth request, now for 2900 cents
  // without a coupon.
  const again = amount.isPriced()
  expect(asked[3].sent).toMatchObject({ number: 2900, platformCouponCode: '' })
  asked[3].answer(priced(0))
  expect(await again).toBe(true)
  close()
})

test('a shop coupon that the backend applies to the first price by itself belongs to the order', async () => {
  asked.length = 0
  const { result: amount, close } = onPage(useShopAmount)
  amount.moneyPut('68.5')
  const isPriced = amount.isPriced()
  const availableCouponList = [{ couponCode: 'S', discount: 8, checked: 1 }]
  asked[0].answer({ state: 200, data: { totalDiscount: 8, storeGroupList: [{ storeId: 1, availableCouponList }] } })
  expect(await isPriced).toBe(true)
  // 6850 cents less a discount of 800 are 6050.
  expect(amount.payMoney.value).toBe('60.50')
  expect(amount.coupons.value.groups).toMatchObject([{ storeId: 1, storeCouponCode: 'S' }])
  close()
})

test('a coupon that is tapped twice while the amount is being priced is applied, not removed', async () => {
  asked.length = 0
  const { result: amount, close } = onPage(useShopAmount)
  amount.moneyPut('68.5')
  amount.choosePlatformCoupon('P')
  // The first price is still loading, so the screen shows no coupon at either tap. Both taps
  // therefore mean 'P', and the second does not undo the first.
  amount.choosePlatformCoupon('P')
  const isPriced = amount.isPriced()
  asked[0].answer(priced(0))
  // The waiting choices are sent only after the first price has been processed, which takes
  // several promise steps.
  await vi.waitFor(() => expect(asked[1].sent).toMatchObject({ source: 2, platformCouponCode: 'P' }))
  asked[1].answer(priced(10))
  expect(await isPriced).toBe(true)
  expect([amount.payMoney.value, amount.coupons.value.platform.code]).toEqual(['58.50', 'P'])
  close()
})

test('a price that is loading again after a new login is waited for', async () => {
  asked.length = 0
  const { result: amount, page, close } = onPage(useShopAmount)
  amount.moneyPut('12')
  const expired = amount.isPriced()
  asked[0].answer(Promise.reject(new LoginExpired()))
  expect(await expired).toBe(false)

  session.begin({ access_token: 't', refresh_token: 'r', memberId: 5 })
  // Makes the page repeat the failed pricing, so `isPriced` below meets a request that is already
  // loading.
  page.renew()
  // The response needs a timer: an endless loop of promises would let no timer run.
  setTimeout(() => asked[1].answer(priced(0)), 10)
  expect(await amount.isPriced()).toBe(true)
  close()
})

test('a coupon choice that failed because of an expired login is dropped, and a new login causes no error', async () => {
  asked.length = 0
  const reported = vi.fn()
  vi.stubGlobal('reportError', reported)
  const { result: amount, page, close } = onPage(useShopAmount)
  amount.moneyPut('12')
  const first = amount.isPriced()
  asked[0].answer(priced(0))
  await first
  amount.choosePlatformCoupon('P')
  const second = amount.isPriced()
  // A failed coupon choice is dropped and the former price of 12.00 stays valid. The repetition
  // after the login then has nothing to send and must end silently.
  asked[1].answer(Promise.reject(new LoginExpired()))
  await second
  page.renew()
  expect([await amount.isPriced(), amount.payMoney.value]).toEqual([true, '12.00'])
  expect(reported).not.toHaveBeenCalled()
  close()
})
