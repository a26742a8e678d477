/*
 * Checks the tab selection, the search box and the shop cards of decorated pages, with the router
 * and the follow-list request replaced by spies. The tab test settles each request by hand and so
 * decides the order in which answers arrive. The widget tests mount a component below a page that
 * they provide, then read the recorded navigation or the labels in the DOM.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, type Component } from 'vue'
import * as seller from '@/api/seller/front/store'
import { owner } from '@/platform/owner'
import { router } from '@/platform/page'
import { Page, providePage } from '@/platform/page/page'
import { storage } from '@/platform/storage'
import type { Answer } from '@/utils/request'
import { useMarkedTab } from './markedTab'
import RecommendStores from './RecommendStores.vue'
import SearchBox from './SearchBox.vue'

beforeEach(() => localStorage.clear())
afterEach(() => vi.restoreAllMocks())

/**
 * The wrapper provides the page in its own setup, so the component below can find it. A test that
 * acts on the page later must pass its own instance.
 */
function draw(component: Component, props: Record<string, unknown>, page = new Page('/pages/index/index', {})) {
  const place = document.createElement('div')
  const onPage = defineComponent(() => {
    providePage(page)
    return () => h(component, props)
  })
  createApp(onPage).mount(place)
  return place
}

it('only the last chosen tab gets its data; after a refused request the former tab is selected again', async () => {
  // Resolvers in the order of the requests. Tab 0 has nothing to load and adds none, so answers[0]
  // belongs to tab 1.
  const answers: ((answer: Answer) => void)[] = []
  const handOver = vi.fn()
  const { currIndex, waiting, choose, mark } = useMarkedTab(
    (index) => (index ? new Promise<Answer>((resolve) => answers.push(resolve)) : null),
    handOver,
  )
  const done = [choose(1), choose(2)]
  // The later choice is answered first. Choosing tab 2 has cancelled the load of tab 1, so 'first'
  // never reaches handOver.
  answers[1]({ state: 200, data: 'second' })
  answers[0]({ state: 200, data: 'first' })
  await Promise.all(done)
  expect(handOver.mock.calls).toEqual([['second', 2]])

  const refused = choose(3)
  answers[2]({ state: 255, data: null })
  await refused
  // Tab 2 was the last to hand over data, so the selection falls back from 3 to 2.
  expect([currIndex.value, waiting.value, handOver.mock.calls.length]).toEqual([2, false, 1])

  const overtaken = choose(1)
  // This cancels the load of tab 1, so 'late' is dropped. choose(0) then hands over null without a
  // request.
  mark(0)
  answers[3]({ state: 200, data: 'late' })
  await overtaken
  await choose(0)
  expect(handOver.mock.calls.slice(1)).toEqual([[null, 0]])
})

const chain = { isJinGang: 1, zhuangTiIds: '3,5', navigationId: 9 }
it.each([
  ['/pages/index/index', {}, '/pages/search/search', { search: '', decoId: '' }],
  [
    '/pages/index/index',
    { initValue: '大 米', decoId: 5 },
    '/pages/search/search',
    { search: '%E5%A4%A7%20%E7%B1%B3', decoId: 5 },
  ],
  ['/pages/index/topic', { decoId: 5, isJinGang: 1 }, '/pages/search/search', { search: '', decoId: 5, ...chain }],
  [
    '/extra/tshou/index/index',
    { initValue: '米', decoId: 5, isJinGang: 1 },
    '/extra/tshou/search/search',
    { decoId: 5, ...chain },
  ],
])('on page %s, the search box with %o opens %s', (path, props, target, query) => {
  // Topic 5 joins the stored topic 3, hence '3,5' in the rows with isJinGang. The other rows
  // ignore the stored chain.
  storage.set('saveJinGang', { zhuangTiIds: [3], navigationId: 9 })
  vi.spyOn(router, 'current', 'get').mockReturnValue({ path } as typeof router.current)
  const open = vi.spyOn(router, 'navigate').mockReturnValue(null)
  draw(SearchBox, props).querySelector('button')!.click()
  expect(open.mock.calls).toEqual([[{ path: target, query }]])
})

it('shop cards show which shops the member follows; for guests no shop is marked as followed', async () => {
  const follows = vi.spyOn(seller, 'storeGetMemberFollowList').mockResolvedValue({ state: 266, data: [] })
  const marks = [1, '1', true, 'true', 0, 'false', undefined]
  const shops = marks.map((_, storeId) => ({ storeId, storeName: '稻香源粮油', isFollow: 1 }))
  const labels = (place: HTMLElement) => [...place.querySelectorAll('.follow')].map(({ textContent }) => textContent)
  const page = new Page('/pages/index/index', {})
  const place = draw(RecommendStores, { chaoshi_list: shops }, page)
  expect(labels(place)).toEqual(marks.map(() => '关注'))
  expect(place.textContent).toContain('稻香源粮...')

  // The index is the shop id, so each label matches its mark: 1, '1', true and 'true' count as
  // followed, the other three do not.
  follows.mockResolvedValue({ state: 200, data: marks.map((isFollow, storeId) => ({ storeId, isFollow })) })
  // The guest signs in.
  owner.become(1)
  page.invalidate()
  page.renew()
  await vi.waitFor(() => expect(storage.get('SET_STORE_LIST')).toBeTruthy())
  await nextTick()
  expect(labels(place)).toEqual(['已关注', '已关注', '已关注', '已关注', '关注', '关注', '关注'])

  owner.become(undefined)
  await nextTick()
  expect(labels(place)).toEqual(marks.map(() => '关注'))
})
