import { expect, test, vi } from 'vitest'
import type { SellerOrderRow } from '@/api/business/seller/orderInfo'
import { onPage } from '@/platform/page/testing'
import { useOrderActions } from './useOrderActions'

const answers = vi.hoisted(() => new Map<string, (answer: object) => void>())
vi.mock('@/api/business/seller/orderInfo', () => ({
  mobileOrderInfoHotelConfirmOrder: ({ orderSn }: { orderSn: string }) =>
    new Promise((resolve) => answers.set(orderSn, resolve)),
}))

test('the answer for one booking leaves the question about another open', async () => {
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
  dialog.show = false
  run('accept', booking('B'))
  answers.get('A')!({ state: 200 })
  await new Promise((resolve) => setTimeout(resolve))
  expect(dialog).toMatchObject({ show: true, asked: { orderSn: 'B', goodsName: '房间B' } })
  void dialog.confirm()
  expect([...answers.keys()]).toEqual(['A', 'B'])
})
