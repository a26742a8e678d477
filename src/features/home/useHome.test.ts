/*
 * Runs the whole useHome on a relaunched page with fake timers and a fake `fetch`. The tests cover
 * the choice between decoration and topic after a lost request, the reload on a pull-down, and the
 * condition under which recommended goods load. `globalData.jBrenlow` decides whether the page
 * runs in the campus app, so each test sets it before the page opens.
 */
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { globalData } from '@/utils/globalData'
import { useHome } from './useHome'

/**
 * markTab returns undefined here, which is no refusal: only false keeps the recommended goods from
 * loading.
 */
const views = { topic: () => null, markTab: () => undefined, isCovered: () => false }

const DECORATION = 0
const TOPIC = 1

const record = { decoId: 7, data: '[{"type":"kefu"}]', siteName: '墟里', name: '墟里' }

test.each([
  ['the campus app waits for its decoration', 1, {}, record, [DECORATION, DECORATION, '墟里']],
  ['the campus app shows a topic if there is no decoration', 1, { id: '5' }, null, [DECORATION, TOPIC, '加载中']],
  ['a topic that replaces the home keeps its title', 0, { openWxId: '8' }, record, [TOPIC, TOPIC, '加载中']],
])('after a first request that failed, %s', async (_, jBrenlow, query, data, shown) => {
  vi.useFakeTimers()
  globalData.jBrenlow = jBrenlow
  // Only the first request for the decoration throws. The retry gets `data`.
  let lost = 1
  vi.stubGlobal('fetch', async (url: string) => {
    if (!url.includes('deco/index')) return Response.json({ state: 255 })
    if (lost-- > 0) throw new Error('lost')
    return Response.json({ state: 200, data })
  })
  const page = router.relaunch({ path: '/pages/index/index', query })!
  const { result: home, close } = onPage(() => useHome(views), page)
  await vi.advanceTimersByTimeAsync(1000)
  // The state after the failure, before the retry has been answered. In the second case it is
  // still DECORATION, and the retry's null then turns it into TOPIC.
  const first = home.homeType.value
  await vi.advanceTimersByTimeAsync(5000)
  expect([first, home.homeType.value, page.title.value]).toEqual(shown)
  close()
  vi.useRealTimers()
})

test.each([0, 1])('pulling down reloads the flash sale, too (in the campus app: %i)', async (jBrenlow) => {
  vi.useFakeTimers()
  globalData.jBrenlow = jBrenlow
  const sale = { type: 'tupianzuhe', url_type: 'seckill', sele_style: 9, info: { seckillId: 8 } }
  const requests: string[] = []
  vi.stubGlobal('fetch', async (url: string) => {
    requests.push(url)
    if (!url.includes('deco/index')) return Response.json({ state: 255 })
    return Response.json({ state: 200, data: { decoId: 7, data: JSON.stringify([sale]) } })
  })
  const { page, close } = onPage(() => useHome(views), router.relaunch('/pages/index/index')!)
  await vi.advanceTimersByTimeAsync(1000)
  const saleRequests = () => requests.filter((url) => url.includes('getIndexSeckillInfo')).length
  const atFirst = saleRequests()
  page.fire('pullDown')
  await vi.advanceTimersByTimeAsync(1000)
  // The decoration is the same both times, so the second request comes from the refresh and not
  // from a changed item.
  expect([atFirst, saleRequests()]).toEqual([1, 2])
  close()
  vi.useRealTimers()
})

test.each([
  ['with tabs, the recommended goods load', 'top_cat_nav', 1],
  ['without tabs, the recommended goods do not load', 'kefu', 0],
])('on a home page %s', async (_, type, loads) => {
  vi.useFakeTimers()
  globalData.jBrenlow = 0
  // Without a token, getRecommendType would return before it asks for access.
  storage.set('USER_ACCESS_TOKEN', 'token')
  // The settings come in the order in which useHome names them: grey is off, the recommended goods
  // are on.
  const answers = {
    'deco/index': { data: JSON.stringify([{ type, data: [] }]) },
    getSettings: ['0', '1'],
    'index/type': true,
  }
  let count = 0
  vi.stubGlobal('fetch', async (url: string) => {
    if (url.includes('recommend/index/goodsList')) count++
    const found = Object.entries(answers).find(([path]) => url.includes(path))
    return Response.json(found ? { state: 200, data: found[1] } : { state: 255 })
  })
  const { page, close } = onPage(() => useHome(views), router.relaunch('/pages/index/index')!)
  // The settings are requested when the page shows, and they start the recommended goods.
  page.fire('show')
  await vi.advanceTimersByTimeAsync(1000)
  expect(count).toBe(loads)
  close()
  storage.clear()
  vi.useRealTimers()
})
