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

test('words suggested by the app may contain special characters, tapped or typed; other words may not', async () => {
  const { result: search, page } = onPage(() => useSearch(router.current), router.relaunch('/pages/search/search')!)
  search.inputChange('2.5')
  await settled()
  search.btnSearch()
  expect([shownToast.value?.text, router.current]).toEqual(['不能输入特殊字符', page])
  // The history separates its words by "~", so it does not store a word that contains "~".
  for (const [offered, history] of [
    ['2.5kg大米', ['2.5kg大米']],
    ['80~100g土鸡蛋', []],
  ] as const)
    for (const isTyped of [false, true]) {
      // Words in the history count as suggested too.
      search.clearHistory()
      search.inputChange(isTyped ? offered : '2.5')
      await settled()
      search.btnSearch(isTyped ? '' : offered)
      expect(decodeURIComponent(decodeURIComponent(router.current.query.keyword ?? ''))).toBe(offered)
      expect(search.history_val.value).toEqual(history)
      router.back()
    }
})
