import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { globalData } from '@/utils/globalData'
import { useHome } from './useHome'

const DECORATION = 0
const TOPIC = 1
const DECORATED = { decoId: 7, data: '[{"type":"kefu"}]', siteName: '墟里', name: '墟里' }

test.each([
  ['the campus app waits for its decoration', 1, {}, DECORATION, '墟里'],
  ['a topic takes its place where there is none', 1, {}, TOPIC, '加载中', null],
  ['a topic that stands in for the home keeps its title', 0, { openWxId: '8' }, TOPIC, '加载中'],
])('after a lost answer %s', async (_, jBrenlow, query, homeType, title, made: object | null = DECORATED) => {
  vi.useFakeTimers()
  globalData.jBrenlow = jBrenlow
  let lost = 1
  vi.stubGlobal('fetch', async (url: string) => {
    if (!url.includes('deco/index')) return Response.json({ state: 255 })
    if (lost-- > 0) throw new Error('lost')
    return Response.json({ state: 200, data: made })
  })
  const page = router.relaunch({ path: '/pages/index/index', query })!
  const views = { topic: () => null, markTab: () => undefined, isCovered: () => false }
  const { result: home, close } = onPage(() => useHome(views), page)
  await vi.advanceTimersByTimeAsync(6000)
  expect([home.homeType.value, page.title.value]).toEqual([homeType, title])
  close()
  vi.useRealTimers()
})
