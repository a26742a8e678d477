import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { headlinesStatEvent, ryxStatEvent, initStat, updateStatCommonProperty } from './stat'

const bodies: Record<string, string>[] = []
let answer: unknown

async function sent(send: () => void) {
  send()
  await vi.waitUntil(() => bodies.length)
  await new Promise((resolve) => setTimeout(resolve))
  const { u, ...clear } = bodies.shift()!
  return { event: u && JSON.parse(new TextDecoder().decode(Uint8Array.from(atob(u), (c) => c.charCodeAt(0)))), clear }
}

beforeEach(() => {
  storage.clear()
  answer = { code: 200, data: { id: 77 } }
  vi.stubGlobal('fetch', async (_: string, { body }: { body: URLSearchParams }) => {
    bodies.push(Object.fromEntries(body))
    return new Response(JSON.stringify(answer))
  })
  initStat(false, { source: 'android', memberId: 0 })
})

test('an event has the common properties, its own, and the stored member’s id', async () => {
  updateStatCommonProperty({ pageUrl: 'https://shop/cart' })
  storage.set('USER_INFO', { memberId: 9 })
  const { event, clear } = await sent(() =>
    ryxStatEvent(
      { behaviorType: 'sea', pageUrl: 'https://shop/搜索', gone: null },
      { keyword: '茶', none: 'undefined' },
    ),
  )
  expect(event).toMatchObject({
    behaviorType: 'sea',
    source: 'android',
    memberId: 9,
    pageUrl: 'https://shop/搜索',
    location: '',
  })
  expect(event).not.toHaveProperty('gone')
  expect(clear).toEqual({ keyword: '茶', _id: '' })
  expect(storage.get('ryxStatCommonProperty')).toMatchObject({ pageUrl: 'https://shop/cart', memberId: 0 })
})

test('each event names the one before it, unless that failed', async () => {
  const next = () => sent(() => ryxStatEvent({ behaviorType: 'pv' }))
  await next()
  expect((await next()).clear).toEqual({ _id: '77', duration: expect.stringMatching(/^\d+$/) })
  answer = { code: 500 }
  await next()
  expect((await next()).clear).toEqual({ _id: '' })
})

test('the device keeps its id at the next start', () => {
  const { uuid } = storage.get<{ uuid: string }>('ryxStatCommonProperty')!
  initStat()
  expect(storage.get('ryxStatCommonProperty')).toMatchObject({ uuid })
  expect(uuid).toMatch(/^\d{13}-\d{1,7}-0[\da-f]+-\d{1,8}$/)
})

test.each([
  ['1', 1],
  [0, 0],
])('if the backend answers the view of a headline with %s, `counted` runs %i times', async (data, times) => {
  answer = { state: 200, data }
  const counted = vi.fn()
  await sent(() => headlinesStatEvent({ id: 1, titleType: 2 }, counted))
  expect(counted).toHaveBeenCalledTimes(times)
})
