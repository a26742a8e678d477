import { expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import { onPage } from '@/platform/page/testing'
import { modal } from '@/platform/ui'
import type { PagedList } from '@/utils/pagedList'
import { ACTIONS, useBatch } from './batch'

const sent = vi.hoisted(() => ({ ids: [] as string[] }))
vi.mock('@/platform/ui', () => ({ modal: vi.fn(async () => true), toast() {} }))
vi.mock('@/api/goods/seller/goods', () => {
  const call = async ({ goodsIds }: { goodsIds: string }) => (sent.ids.push(goodsIds), { state: 200 })
  return {
    sellerGoodsDeleteGoods: call,
    sellerGoodsIsRecommend: call,
    sellerGoodsLockup: call,
    sellerGoodsUpperShelf: call,
  }
})

test('choosing another action clears the selection, and the dialog names the number of selected goods', async () => {
  const rows = [1, 2, 3, 4].map((goodsId) => ({ goodsId }) as SellerGoodsListItem)
  const list = reactive({ rows, refresh: async () => {} }) as unknown as PagedList<SellerGoodsListItem>
  const { result: batch } = onPage(() => useBatch(list))
  const choose = (label: string) => (batch.action = ACTIONS.find((action) => action.label === label))

  choose('设置推荐')
  for (const id of [1, 2]) batch.toggle(id)
  await batch.run()
  choose('下架')
  batch.toggle(3)
  choose('删除')
  await batch.run()
  expect(sent.ids).toEqual(['1,2'])
  for (const id of [3, 4]) batch.toggle(id)
  // Goods 3 disappears from the list.
  list.rows.splice(2, 1)
  expect(batch.marked).toEqual([4])
  await batch.run()
  expect(sent.ids).toEqual(['1,2', '4'])
  expect(vi.mocked(modal).mock.calls.map(([{ about }]) => about)).toEqual(['已选2件', '已选1件'])
})
