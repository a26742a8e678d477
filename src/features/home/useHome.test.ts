import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { globalData } from '@/utils/globalData'
import { useHome } from './useHome'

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
  let lost = 1
  vi.stubGlobal('fetch', async (url: string) => {
    if (!url.includes('deco/index')) return Response.json({ state: 255 })
    if (lost-- > 0) throw new Error('lost')
    return Response.json({ state: 200, data })
  })
  const page = router.relaunch({ path: '/pages/index/index', query })!
  const views = { topic: () => null, markTab: () => undefined, isCovered: () => false }
  const { result: home, close } = onPage(() => useHome(views), page)
  await vi.advanceTimersByTimeAsync(1000)
  const first = home.homeType.value
  await vi.advanceTimersByTimeAsync(5000)
  expect([first, home.homeType.value, page.title.value]).toEqual(shown)
  close()
  vi.useRealTimers()
})
