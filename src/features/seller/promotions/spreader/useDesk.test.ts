import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import type { RequestOptions } from '@/utils/request'
import { useDesk } from './useDesk'

const asked: RequestOptions[] = vi.hoisted(() => [])
vi.mock('@/utils/request', async (original) => ({
  ...(await original<object>()),
  request: (options: RequestOptions) => new Promise(() => asked.push(options)),
}))

test('a period ends with its tab', () => {
  const { result: desk } = onPage(useDesk)
  const period = { startTime: '2030-01-01 08:00:00', endTime: '2030-01-02 08:00:00' }
  Object.assign(desk.tab.value.form, period)
  void desk.search()
  expect(asked.at(-1)!.data).toMatchObject(period)
  desk.changeNav(1)
  expect(asked.at(-1)!.data).not.toHaveProperty('startTime')
  expect([desk.tab.value.form, desk.filter.value]).toEqual([{}, {}])
})
