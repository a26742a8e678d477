/*
 * Drives `useOrderList` through a page with a mocked list request, to check which questions the
 * tabs send and which answers they keep. Each mocked call lands in `requests` with its own
 * `answer`, so a test can let responses arrive in any order. `asked` takes them out, and
 * `openList` fires the first load.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { OrderQuestion, OrderRow } from '@/api/business/front/orderInfo'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { rowOf } from './testing'
import { useOrderList } from './useOrderList'

interface Request {
  question: OrderQuestion
  answer: (rows: OrderRow[], total?: number) => Promise<void>
}
const requests = vi.hoisted(() => [] as Request[])

vi.mock('@/api/business/front/orderInfo', () => ({
  orderInfoList: (question: OrderQuestion) =>
    new Promise((resolve) => {
      // `total` defaults to the number of rows, which means no further page. The returned promise
      // ends on a timer, after the list has handled the response.
      const answer = (list: OrderRow[], total = list.length) => {
        resolve({
          state: 200,
          data: { list, pagination: { current: question.current, pageSize: question.pageSize, total } },
        })
        return new Promise<void>((done) => setTimeout(done))
      }
      requests.push({ question, answer })
    }),
}))
// Emptied in place, because the mock keeps pushing to this same array.
beforeEach(() => void (requests.length = 0))

const rows = (count: number, first = 0, orderState = 10) =>
  Array.from({ length: count }, (_, at) => rowOf({ orderSn: String(first + at), orderState }))
/**
 * Empties the array too, so a call returns only the requests made since the last one.
 */
const asked = () => requests.splice(0)

async function openList(query = {}) {
  const { page, result } = onPage(useOrderList, new Page('/expackage/order/list', query))
  // Nothing loads before this, because `useOrderList` sets `immediate: false`.
  page.fire('show')
  return { page, list: result, sns: () => result.tabs.list.rows.map(({ orderSn }) => orderSn).join() }
}

test('each tab loads its own orders, and only once', async () => {
  // `state` is a tab position: 2 opens 待确认, which asks for order state 20.
  const { list } = await openList({ state: '2' })
  list.tabs.select(5)
  list.tabs.select(0)
  const [confirming, reviewing, all] = asked()
  expect(confirming.question).toMatchObject({ orderState: 20, isConfirmOrderState: 1, giftOrderType: 1, time: 0 })
  expect(reviewing.question).toMatchObject({ orderState: 40, evaluateState: 1 })
  expect(all.question).not.toHaveProperty('orderState')
  await Promise.all([confirming, reviewing, all].map(({ answer }) => answer(rows(2))))
  list.tabs.select(5)
  expect(asked()).toHaveLength(0)
})

test('after a switch to gift orders, a late response with ordinary orders is ignored', async () => {
  const { list, sns } = await openList()
  list.giftOrderTypeChange(2)
  const [ordinary, gifts] = asked()
  await gifts.answer(rows(1, 7))
  await ordinary.answer(rows(2))
  expect(sns()).toBe('7')
})

test('on return, the open tab reloads all its loaded pages; other tabs reload when they are opened', async () => {
  const { page, list, sns } = await openList()
  // 12 orders at 10 a page make two pages, so `more` has a second one to ask for.
  await asked()[0].answer(rows(10), 12)
  void list.tabs.list.more()
  await asked()[0].answer(rows(2, 10), 12)
  list.tabs.select(1)
  await asked()[0].answer(rows(1))
  list.tabs.select(0)

  page.fire('show')
  const [first, second, ...others] = asked()
  expect([first.question.current, second.question.current, others.length]).toEqual([1, 2, 0])
  // The later page answers first. Row 11 must show its new state 0 once both pages are there.
  await second.answer([rowOf({ orderSn: '10' }), rowOf({ orderSn: '11', orderState: 0 })], 13)
  expect(sns()).toBe('0,1,2,3,4,5,6,7,8,9,10,11')
  await first.answer(rows(10), 13)
  expect(list.tabs.list.rows[11].orderState).toBe(0)

  list.tabs.select(1)
  expect(asked().map(({ question }) => question.orderState)).toEqual([10])
})

test('a search starts with the first page, and the old rows stay until its response arrives', async () => {
  const { page, list, sns } = await openList()
  await asked()[0].answer(rows(10), 20)
  void list.tabs.list.more()
  await asked()[0].answer(rows(10, 10), 20)
  // The text now differs from the last searched one, so `show` reloads from page 1 instead of
  // refreshing both loaded pages.
  list.keyword.value = '鸡蛋'
  page.fire('show')
  const [search, ...others] = asked()
  expect(search.question).toMatchObject({ current: 1, keyword: '鸡蛋' })
  expect(others).toHaveLength(0)
  expect(list.tabs.list.rows).toHaveLength(20)
  await search.answer(rows(1, 3))
  expect(sns()).toBe('3')
})
