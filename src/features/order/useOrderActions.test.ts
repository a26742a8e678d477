/*
 * Tests the cancelling dialog of `useOrderActions`: its question depends on how many unpaid orders
 * share the `parentSn`, and it must not open once the page is left. The order list and the cancel
 * request are mocked.
 */
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question } from '@/platform/ui'
import { orderOf } from './testing'
import { useOrderActions } from './useOrderActions'

const { serials, cancel } = vi.hoisted(() => ({ serials: [] as string[], cancel: vi.fn() }))
vi.mock('@/api/business/front/orderInfo', () => ({
  orderInfoList: async () => ({ state: 200, data: { list: serials.map((parentSn) => ({ parentSn })) } }),
}))
vi.mock('@/api/business/front/orderOperate', () => ({ orderOperateCancel: cancel }))

function cancelling() {
  // `askReason` answers at once, so the action goes on to the question without a popup.
  const popups = { askReason: async () => 1, showCode() {}, showFreight() {}, share() {} }
  const page = router.navigate('/expackage/order/detail')!
  const { result: act, close } = onPage(() => useOrderActions(popups, { done() {} }), page)
  return { acting: act('cancelPopup', orderOf({ parentSn: 'P' })), close }
}

test.each([
  ['确定取消该订单?', ['P', 'Q']],
  ['一起提交的2个网店订单将全部取消，确定取消?', ['P', 'Q', 'P']],
])('cancelling asks "%s", by the number of orders submitted together', async (text, unpaid) => {
  // Changed in place, because the mock reads this same array. With the order's `parentSn` "P", the
  // first list counts 1 and the second 2.
  serials.splice(0, serials.length, ...unpaid)
  const { acting, close } = cancelling()
  // The question appears only after a pause of 300 ms and the count, so the test has to wait for
  // it.
  await vi.waitFor(() => expect(question.value).toMatchObject({ content: text }))
  question.value!.answer(false)
  await acting
  expect(cancel).not.toHaveBeenCalled()
  close()
})

test('after the buyer has left the page, the dialog about cancelling no longer opens', async () => {
  const { acting, close } = cancelling()
  // Goes back while the action is still pending, so its later check of `page.isTop` ends it before
  // the question.
  router.back()
  await acting
  expect(question.value).toBeNull()
  close()
})
