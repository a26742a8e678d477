/*
 * Checks the calendar grid, the lunar dates, the choice between text and HTML rules, and the
 * encoding of shared addresses.
 */
import { expect, test } from 'vitest'
import { weeksOf } from './month'
import { askedDay, plainAddress, readRules, shareableAddress, sharedUrl } from './rules'

// June 2026 begins on a Monday, so (1 + 6) % 7 leaves 0 blanks; February 2026 begins on a Sunday,
// and (0 + 6) % 7 leaves 6.
test.each([
  [2026, 6, 0, 30],
  [2026, 2, 6, 28],
  [2028, 2, 1, 29],
])('the calendar of %i-%i begins with %i empty cells and has %i days', (year, month, blanks, days) => {
  const cells = weeksOf(new Date(year, month - 1)).flat()
  expect([cells.findIndex(Boolean), cells.filter(Boolean).length]).toEqual([blanks, days])
})

test('the lunar new year of 2027 is on February 6; today does not count as over, yesterday does', () => {
  const [week] = weeksOf(new Date(2027, 1), new Date(2027, 1, 6, 23, 59).getTime())
  // This month begins on a Monday, so cells 4 and 5 are the 5th and 6th. At 23:59 the 6th still
  // has a minute left.
  expect(week.slice(4, 6)).toMatchObject([{ expire: true }, { format: '2027-2-6', lunar: '初一', expire: false }])
  expect(askedDay(week[5]!.format)).toBe('2027-02-06 00:00:00')
})

test.each([
  [{ content: '' }, null],
  [{ content: '规则', visible: false }, null],
  [{ content: '1 < 2 > 0' }, { title: '活动规则', text: '1 < 2 > 0' }],
  [
    { title: '须知', content: '<p>一</p>', visible: 1 },
    { title: '须知', html: '<p>一</p>' },
  ],
])('the rules %j are shown as %j', (answer, shown) => expect(readRules(answer)).toEqual(shown))

test('web views decode their address; sharing an address again adds no second qelMobileType', () => {
  expect(plainAddress({ url: encodeURIComponent('https://a.cn//b?c=%26') })).toBe('https://a.cn/b?c=%26')
  // Two rounds of decoding turn `%252C` into a comma, and what follows it is dropped.
  expect(shareableAddress({ scene: 'https%253A%252F%252Fa.cn%252C7' })).toBe('https://a.cn')
  const back = shareableAddress({ url: sharedUrl('https://a.cn/?b=1') })
  expect([back, shareableAddress({ url: sharedUrl(back) })]).toEqual(
    Array(2).fill('https://a.cn/?b=1&qelMobileType=wx_small'),
  )
})
