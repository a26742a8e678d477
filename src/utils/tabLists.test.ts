import { expect, test } from 'vitest'
import { useTabLists } from './tabLists'

const settled = () => new Promise((resolve) => setTimeout(resolve))

test('a tab loads when it is first selected, and again only after a refresh or a new search', async () => {
  const asked: string[] = []
  let word = 'rice'
  const tabs = useTabLists(
    ['all', 'paid'],
    async ({ current, pageSize, word }, tab) => {
      asked.push(`${tab} ${word} ${current}`)
      return { state: 200, data: { list: [word], pagination: { current, pageSize, total: 30 } } }
    },
    { first: '7', query: () => ({ word }) },
  )
  const after = async (...steps: (() => unknown)[]) => {
    for (const step of steps) {
      step()
      await settled()
    }
    return asked.splice(0)
  }
  const select = (at: number) => () => tabs.select(at)

  expect(await after(select(0), tabs.list.next, select(1), select(0), select(1))).toEqual([
    'all rice 1',
    'all rice 2',
    'paid rice 1',
  ])
  expect(await after(tabs.refresh, select(0))).toEqual(['paid rice 1', 'all rice 1', 'all rice 2'])
  word = 'tea'
  expect(await after(() => tabs.reload({ keep: true }), select(1))).toEqual(['all tea 1', 'paid tea 1'])
  expect(tabs.lists.map(({ rows }) => rows)).toEqual([['tea'], ['tea']])
})
