import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import type { RequestOptions } from '@/utils/request'
import { useDesk } from './useDesk'

const asked: RequestOptions[] = vi.hoisted(() => [])
vi.mock('@/utils/request', async (original) => ({
  ...(await original<object>()),
  request: (options: RequestOptions) => new Promise(() => asked.push(options)),
}))

test('each tab asks for the period that its filter shows', () => {
  const { result: desk } = onPage(useDesk)
  const period = { startTime: '2030-01-01 08:00:00', endTime: '2030-01-02 08:00:00' }
  desk.setPeriod(Object.values(period))
  const seen = [1, 0].map((tab) => {
    desk.changeNav(tab)
    const { startTime, endTime } = asked.at(-1)!.data as Partial<typeof period>
    expect(desk.tab.value.form).toEqual(startTime ? { startTime, endTime } : {})
    return startTime
  })
  expect(seen).toEqual([period.startTime, undefined])
})
