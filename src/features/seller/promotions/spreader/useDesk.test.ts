import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import type { RequestOptions } from '@/utils/request'
import { useDesk } from './useDesk'

const asked: RequestOptions[] = vi.hoisted(() => [])
vi.mock('@/utils/request', async (original) => ({
  ...(await original<object>()),
  request: (options: RequestOptions) => new Promise(() => asked.push(options)),
}))

test('a search for orders removes the spaces of a pasted number, but not those of a name', () => {
  const { result: desk } = onPage(useDesk)
  const ask = (words: string) => {
    desk.tab.value.words = words
    void desk.search()
    return asked.at(-1)!.data
  }
  expect(ask('138 0013 8000')).toMatchObject({ goodsName: '138 0013 8000' })
  desk.changeNav(1)
  expect(ask('138 0013 8000')).toMatchObject({ keyword: '13800138000' })
  expect(ask('li 88')).toMatchObject({ keyword: 'li 88' })
})

test('changing the tab clears the period filter', () => {
  const { result: desk } = onPage(useDesk)
  const period = { startTime: '2030-01-01 08:00:00', endTime: '2030-01-02 08:00:00' }
  Object.assign(desk.tab.value.form, period)
  void desk.search()
  expect(asked.at(-1)!.data).toMatchObject(period)
  desk.changeNav(1)
  expect(asked.at(-1)!.data).not.toHaveProperty('startTime')
  expect([desk.tab.value.form, desk.filter.value]).toEqual([{}, {}])
})
