/*
 * Runs both tab composables against a stubbed `fetch` and compares the queries they send. The stub
 * drops the paging parameters, sorts the rest and appends them to `asked`, which is emptied before
 * each test, so an expectation covers the requests in order.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { useCaseTabs, useOrderTabs } from './useDesk'

let asked: string[]
vi.stubGlobal('fetch', async (url: string) => {
  const query = new URLSearchParams(url.split('?')[1])
  for (const key of ['current', 'pageSize']) query.delete(key)
  query.sort()
  asked.push(query.toString())
  return new Response(JSON.stringify({ code: 200, data: { list: [{}] } }))
})
beforeEach(() => void (asked = []))

test('the state in the page’s query applies to the first load only, a filter to every tab', async () => {
  // '10' opens tab 3, whose own state is 20, yet the first request must ask for 10.
  const { tabs, searchData } = onPage(() => useOrderTabs('10')).result
  const filter = { goodsName: 'a', orderType: 102 }
  const steps = [() => {}, () => searchData(filter), () => tabs.select(6), () => tabs.select(0)]
  for (const step of steps) {
    step()
    // Gives the step time to start its request. Otherwise `waitUntil`, which checks at once, might
    // accept the finished list of the former step.
    await new Promise((resolve) => setTimeout(resolve))
    await vi.waitUntil(() => tabs.list.state === 'no_more_data' && !tabs.list.stale)
  }
  expect(asked).toEqual([
    'orderState=10',
    'goodsName=a&orderState=20&orderType=102',
    'goodsName=a&orderState=0&orderType=102',
    'goodsName=a&orderType=102',
  ])
})

test('changing the after-sale tab keeps the filter, but not the chosen state', async () => {
  const { tabs, toSelData } = onPage(() => useCaseTabs(() => {})).result
  toSelData({ state: 100, afsSn: '5' })
  tabs.select(2)
  await vi.waitFor(() => expect(asked).toEqual(['', 'afsSn=5&state=100', 'afsSn=5&returnType=2']))
})
