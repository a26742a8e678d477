import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { useSearch } from './useSearch'

vi.mock('@/api/goods/front/searchWords', () => ({
  goodsSearchWordsList: async () => ({ state: 200, data: [{ wordsContent: '2.5kg大米', searchGoodsNum: 3 }] }),
}))
vi.mock('@/api/system/front/setting', () => ({
  settingGetSettings: async () => ({ state: 200, data: ['80~100g土鸡蛋'] }),
}))

const settled = () => new Promise((resolve) => setTimeout(resolve))

test('words that the search offers may hold marks, tapped or typed; others may not', async () => {
  const { result: search, page } = onPage(() => useSearch(router.current), router.relaunch('/pages/search/search')!)
  search.inputChange('2.5')
  await settled()
  search.btnSearch()
  expect([shownToast.value?.text, router.current]).toEqual(['不能输入特殊字符', page])
  // The history keeps no word with "~", its separator.
  for (const [offered, history] of [
    ['2.5kg大米', ['2.5kg大米']],
    ['80~100g土鸡蛋', []],
  ] as const)
    for (const isTyped of [false, true]) {
      // A word in the history is accepted too.
      search.clearHistory()
      search.inputChange(isTyped ? offered : '2.5')
      await settled()
      search.btnSearch(isTyped ? '' : offered)
      expect(decodeURIComponent(decodeURIComponent(router.current.query.keyword ?? ''))).toBe(offered)
      expect(search.history_val.value).toEqual(history)
      router.back()
    }
})
