/*
 * Redeems a gift against mocked backend calls. A list of received gifts is already open below the
 * detail page; after `submitOrder`, both must be gone and a new list must stand above the index
 * page, whether the backend accepts the exchange or no response arrives.
 */
import { expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useGiftExchange } from './useGiftExchange'

vi.mock('@/api/member/front/memberAddress', () => ({
  memberAddressList: async () => ({ state: 200, data: [{ addressId: 3, isDefault: 1 }] }),
}))
/**
 * `vi.mock` factories are hoisted above the imports, so the mock function they use must be hoisted
 * too.
 */
const { redeem } = vi.hoisted(() => ({ redeem: vi.fn() }))
vi.mock('@/api/business/front/gift', () => ({
  giftGetGift: async () => ({ state: 200, data: { giftId: 1, orderSn: 'S', remainExchangeTime: 60 } }),
  giftList: async () => ({ state: 200, data: { list: [] } }),
  giftUpdateAddress: redeem,
}))

test.each([
  ['is confirmed', '&state=2', async () => ({ state: 200, msg: '兑换成功' })],
  ['gets no response', '', () => Promise.reject(new TransportFailure('lost'))],
])('an exchange that %s opens a new list, because the open one may have another filter', async (_, filter, answer) => {
  redeem.mockImplementation(answer)
  router.relaunch('/pages/index/index')
  const former = router.navigate(`/gift/lists?listTabIndex=1${filter}`)!
  const { result } = onPage(() => useGiftExchange('7'), router.navigate('/gift/giftDetail?orderGiftId=7')!)
  await vi.waitFor(() => expect(result.orderAddress.value).toBeTruthy())
  await result.submitOrder(result.gift.data!)
  // The confirmed case leaves only after `READ_MS`, 1000 ms, which is as long as `waitFor` waits
  // by default.
  await vi.waitFor(() => expect(router.current.path).toBe('/gift/lists'), 5000)
  expect(router.pages.map(({ path }) => path)).toEqual(['/pages/index/index', '/gift/lists'])
  // Both lists have the same address, so the page objects are compared.
  expect([router.current === former, router.current.query.state]).toEqual([false, filter ? '2' : undefined])
})
