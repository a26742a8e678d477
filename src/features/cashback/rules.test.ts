import { expect, test } from 'vitest'
import { chained, hindrance, readEntry, sharePath } from './rules'

test.each([
  ['2026-03-01 07:59:59', '活动未开始'],
  ['2026-03-01 08:00:00', ''],
  ['2026-03-09 00:00:01', '活动已结束'],
])('at %s: "%s"', (now, text) => {
  const activity = { activityName: '', startTime: '2026-03-01 08:00:00', endTime: '2026-03-09 00:00:00' }
  expect(hindrance(activity, new Date(now.replace(' ', 'T')).getTime())).toBe(text)
})

test('a scene names activity and app, and keeps the query’s host out', () => {
  expect(readEntry({ scene: '5%252Cschool', activityId: '9', platform: 'dravix' })).toEqual({
    freeQueueId: '5',
    host: { app: 'school' },
  })
})

test('shared addresses carry host and topic chain', () => {
  const entry = readEntry({ activityId: '5', isJinGang: '1', zhuangTiIds: '1,2', navigationId: '7' })
  const chain = 'isJinGang=1&zhuangTiIds=1,2&navigationId=7'
  expect(chained(sharePath(entry, 'dravix'), entry)).toBe(`/extra/freeQueue/list?activityId=5&app=dravix&${chain}`)
  expect(chained('/poster.png', entry)).toBe(`/poster.png?${chain}`)
})
