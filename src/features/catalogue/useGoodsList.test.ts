import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useGoodsList } from './useGoodsList'

vi.mock('@/api/goods/front/goods', () => ({ goodsGoodsList: async () => ({ state: 200, data: { list: [] } }) }))
vi.mock('@/utils/stat', () => ({ ryxStatEvent() {} }))

test('the filter is marked once the list on show is narrowed by it', () => {
  const { result } = onPage(() => useGoodsList(router.current), router.relaunch('/standard/product/list')!)
  const { filter, changeSort } = result
  filter.toggleCateMask()
  filter.selBrand(7)
  filter.open = false
  expect(filter.active).toBe(false)
  changeSort(4)
  expect(filter.active).toBe(true)
  filter.resetSel()
  expect(filter.active).toBe(false)
})
