import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useGoodsList } from './useGoodsList'

vi.mock('@/api/goods/front/goods', () => ({ goodsGoodsList: async () => ({ state: 200, data: { list: [] } }) }))
vi.mock('@/api/goods/front/category', () => ({ goodsCategoryScreenList: () => new Promise(() => {}) }))
vi.mock('@/utils/stat', () => ({ ryxStatEvent() {} }))

test('the filter button is highlighted only after a request with the chosen filters', () => {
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

test('selecting another category clears the chosen attributes; closing the panel unconfirmed restores them', async () => {
  const { filter } = onPage(() => useGoodsList(router.current), router.relaunch('/standard/product/list')!).result
  const value = { attributeValue: '散装', valueId: 3 }
  const row = { key: '', attributeName: '包装', attributeValueList: [value], select_list: [], select_text_list: [] }
  filter.attributeList = [row]
  filter.selAttribude(filter.attributeList[0], value)
  filter.toggleCateMask()
  await nextTick()
  filter.selCat(8)
  expect(filter.attributes).toEqual([])
  filter.open = false
  await nextTick()
  expect(filter.attributes).toEqual([3])
})
