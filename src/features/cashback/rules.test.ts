/*
 * Checks the pure cash-back rules: the hint for a given time, the reading of the page's query, and
 * the addresses that are built from the entry.
 */
import { expect, test } from 'vitest'
import { chained, hindrance, readEntry, sharePath } from './rules'

test.each([
  ['2026-03-01 07:59:59', '活动未开始'],
  ['2026-03-01 08:00:00', ''],
  ['2026-03-09 00:00:01', '活动已结束'],
])('at %s the activity shows "%s"', (now, text) => {
  const activity = { activityName: '', startTime: '2026-03-01 08:00:00', endTime: '2026-03-09 00:00:00' }
  // The "T" turns the text into an ISO date and time, which is read as local time.
  expect(hindrance(activity, new Date(now.replace(' ', 'T')).getTime())).toBe(text)
})

test('the `scene` of a scanned code replaces the activity and the host app in the query', () => {
  // Decoding twice turns `5%252Cschool` into `5%2Cschool` and then `5,school`. `toEqual` ignores
  // the undefined `chain`.
  expect(readEntry({ scene: '5%252Cschool', activityId: '9', platform: 'dravix' })).toEqual({
    freeQueueId: '5',
    host: { app: 'school' },
  })
})

test('shared links name the host app and the topic page that led to the activity', () => {
  const entry = readEntry({ activityId: '5', isJinGang: '1', zhuangTiIds: '1,2', navigationId: '7' })
  const chain = 'isJinGang=1&zhuangTiIds=1,2&navigationId=7'
  expect(chained(sharePath(entry, 'dravix'), entry)).toBe(`/extra/freeQueue/list?activityId=5&app=dravix&${chain}`)
  expect(chained('/poster.png', entry)).toBe(`/poster.png?${chain}`)
})
