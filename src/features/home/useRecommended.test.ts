/*
 * Tests who starts on the recommended tab and what a later visit loads or closes. The fake backend
 * answers from `allowed` and `rows`, which a test may change between calls, and `asked` collects
 * the requests.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { useRecommended } from './useRecommended'

const markTab = vi.fn()
let allowed: boolean
let rows: object[]
let asked: string[]

beforeEach(() => {
  storage.clear()
  markTab.mockClear()
  asked = []
  ;[allowed, rows] = [true, [{ goodsId: 1 }]]
  vi.stubGlobal('fetch', async (url: string) => {
    asked.push(url.split('recommend/index/')[1])
    // A total of 20 with one row leaves further pages, so `list.more()` has something to load.
    const data = url.includes('type') ? allowed : { list: rows, pagination: { total: 20 } }
    return new Response(JSON.stringify({ state: 200, data }))
  })
})

const enter = () => useRecommended({ isTopic: () => false, markTab })

test('a member with access starts on the "推荐" tab; it loads newer goods later, and closes without access', async () => {
  storage.set('USER_ACCESS_TOKEN', 't')
  const tab = enter()
  await tab.getRecommendType()
  expect([tab.home_page_change.value, tab.list.rows, markTab.mock.calls]).toEqual([true, rows, [[1]]])
  await tab.list.more()
  asked = []
  await tab.getRecommendType()
  // Two pages are loaded by now, but only the first is requested again.
  expect(asked).toEqual(['type', 'goodsList?current=1'])

  allowed = false
  await tab.getRecommendType()
  expect([tab.home_page_change.value, tab.isRecommendPermissions.value, markTab.mock.lastCall]).toEqual([
    false,
    false,
    [0],
  ])
})

test.each([
  ['without access to the "推荐" tab', () => (allowed = false)],
  ['who is not signed in', () => storage.clear()],
])('the home shows its decoration to a user %s', async (_, given) => {
  storage.set('USER_ACCESS_TOKEN', 't')
  given()
  const tab = enter()
  await tab.getRecommendType()
  expect([tab.home_page_change.value, tab.isRecommendPermissions.value]).toEqual([false, false])
  // The tab was not entered, so there is nothing to leave and no tab to select.
  expect(markTab).not.toHaveBeenCalled()
})
