/*
 * Checks two risks of the order buttons: a copied address that repeats its region, and a late
 * response that closes the wrong dialog. The clipboard and the booking request are mocked, and the
 * page has no orders of its own.
 */
import { expect, test, vi } from 'vitest'
import type { SellerOrderRow } from '@/api/business/seller/orderInfo'
import { onPage } from '@/platform/page/testing'
import { useOrderActions } from './useOrderActions'

const copyText = vi.hoisted(() => vi.fn(async (_text: string) => {}))
vi.mock('@/platform/clipboard', () => ({ copyText }))

/**
 * Keeps the resolver of each request by order number, so that a test can answer an older one
 * later.
 */
const answers = vi.hoisted(() => new Map<string, (answer: object) => void>())
vi.mock('@/api/business/seller/orderInfo', () => ({
  mobileOrderInfoHotelConfirmOrder: ({ orderSn }: { orderSn: string }) =>
    new Promise((resolve) => answers.set(orderSn, resolve)),
}))

// The region may be separate, repeated in the address, or missing with the address complete; all
// three must give the same text.
test.each([
  ['浙江省丽水市松阳县', '西坑村1号'],
  ['浙江省丽水市松阳县', '浙江省丽水市松阳县西坑村1号'],
  [undefined, '浙江省丽水市松阳县西坑村1号'],
])('a copied address names the region only once: %s, %s', async (receiverAreaInfo, receiverAddress) => {
  copyText.mockClear()
  const { run } = onPage(() => useOrderActions(() => [])).result
  await run('copy', { orderSn: 'A', orderState: 20, isVirtualGoods: 1, receiverAreaInfo, receiverAddress })
  expect(copyText).toHaveBeenCalledWith(expect.stringMatching(/：浙江省丽水市松阳县西坑村1号$/))
})

test('the response for one booking does not close the dialog about another', async () => {
  const booking = (orderSn: string) =>
    ({
      orderSn,
      orderState: 20,
      isVirtualGoods: 5,
      orderProductListVOList: [{ goodsName: `房间${orderSn}` }],
    }) as SellerOrderRow
  const { run, dialog } = onPage(() => useOrderActions(() => [])).result
  run('accept', booking('A'))
  void dialog.confirm()
  // Closes the dialog as a user would while the request for A is still open.
  dialog.show = false
  run('accept', booking('B'))
  answers.get('A')!({ state: 200 })
  await new Promise((resolve) => setTimeout(resolve))
  expect(dialog).toMatchObject({ show: true, asked: { orderSn: 'B', goodsName: '房间B' } })
  void dialog.confirm()
  // A map keeps the order of insertion, so this also shows that B was sent after A.
  expect([...answers.keys()]).toEqual(['A', 'B'])
})
