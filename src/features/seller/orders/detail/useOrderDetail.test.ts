/*
 * Runs the composable on a test page while the order request is mocked, so that the test decides
 * when and in which order responses arrive. This makes the race between a running reload and a
 * remark shown locally repeatable.
 */
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useOrderDetail } from './useOrderDetail'

let answer = (_order: object) => {}
vi.mock('@/api/business/seller/orderInfo', () => ({
  mobileOrderInfoDetail: () =>
    new Promise((resolve) => (answer = (order) => resolve({ state: 200, data: { orderSn: '7', ...order } }))),
}))
const settled = () => new Promise((resolve) => setTimeout(resolve))

router.relaunch('/seller_pages/index/index')

test('an unknown state does not look cancelled, and an older response does not overwrite a new remark', async () => {
  const { order, banner, showRemark } = onPage(
    useOrderDetail,
    router.navigate('/seller_order/detail?orderSn=7')!,
  ).result
  answer({ orderState: 70 })
  await settled()
  expect(banner.value).toMatchObject({ tone: 'blue', bar: true })

  void order.reload()
  // Each request replaces `answer`, so the resolver of this reload is kept before a newer request
  // can take its place.
  const answerOlder = answer
  showRemark('多送一瓶')
  answerOlder({ orderState: 70 })
  await settled()
  expect(order.data?.storeRemark).toBe('多送一瓶')
})
