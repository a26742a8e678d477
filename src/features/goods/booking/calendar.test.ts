/*
 * Checks the calendar of bookable days against a fixed clock: how many months it has, how its days
 * are marked, what a series of taps selects and which days the order gets. The last two tests run
 * `useBooking` with a stubbed goods page and fake timers, to see how a goods response changes the
 * stay; the others call the calendar functions directly.
 */
import { expect, test, vi } from 'vitest'
import { parseTime } from '@/utils/countdown'
import type { GoodsPage } from '../state'
import { goodsState } from '../testing'
import { buildMonths, complaint, presetOf, select, stayDays, stayOf, type Selected } from './calendar'
import { useBooking } from './useBooking'

/**
 * Noon, so midnight of May 10 has passed but the day is not over, while May 9 is.
 */
const NOW = parseTime('2026-05-10 12:00:00')

/** May 8 to June 20 at 100 yuan. On purpose, May 14 and 15 are full, and the 18th costs nothing. */
const days = Array.from({ length: 44 }, (_, at) => new Date(2026, 4, 8 + at))
  .map((day) => ({
    useDate: `2026-0${day.getMonth() + 1}-${String(day.getDate()).padStart(2, '0')}`,
    periodPrice: day.getDate() === 18 ? 0 : '100',
  }))
  .filter(({ useDate }) => !/05-1[45]/.test(useDate))
const months = buildMonths(days, NOW)
const dayOf = (date: string) =>
  months.flatMap((month) => month.date).find(({ timeStamp }) => timeStamp === parseTime(`2026-${date}`))!
const textOf = (selected: Selected) => selected.map(({ timeStamp }) => new Date(timeStamp).getDate()).join('-')

test('the calendar ends with the month of the checkout after the last free night, or after seven months', () => {
  const lengthUntil = (useDate: string) => buildMonths([{ useDate }], NOW).map(({ month }) => month)
  expect(lengthUntil('2026-07-01')).toEqual([5, 6, 7])
  // The checkout is on the next day, August 1.
  expect(lengthUntil('2026-07-31')).toEqual([5, 6, 7, 8])
  // The checkout would be December 1, in the eighth month, so the limit of seven applies.
  expect(lengthUntil('2026-11-30')).toHaveLength(7)
  // May 31 is in the current month, where the calendar may not end. April 1 is past, December 1 is
  // too far ahead, and May 10, 2027 matches the month but not the year.
  for (const none of ['2026-05-31', '2026-04-01', '2026-12-01', '2027-05-10']) expect(lengthUntil(none)).toHaveLength(7)
  expect(
    buildMonths([{ useDate: '2027-01-05' }], parseTime('2026-12-31')).map(({ year, month, blanks }) => [
      year,
      month,
      blanks,
    ]),
  ).toEqual([
    [2026, 12, 2],
    [2027, 1, 5],
  ])
})

test('the days of the calendar are marked as over or full, or have a price', () => {
  const stateOf = (date: string) => {
    const { expire, disabled, price } = dayOf(date)
    return [expire && 'over', disabled && 'full', price].filter(Boolean)
  }
  // May 9 has a price in `days` but is over, so none is shown. May 18 costs nothing and has
  // neither a mark nor a price. June 21 comes after the last listed day and thus counts as full.
  expect(['05-09', '05-10', '05-14', '05-18', '06-21'].map(stateOf)).toEqual([['over'], [100], ['full'], [], ['full']])
})

const NO_ROOM = '你选择的时间暂时无房'
const AGAIN = '你选择的时间暂时无房，请重新选择'

// Each case lists the taps, the days then chosen, the message after the last tap and the result of
// `complaint`. From May 12 to 14, the full 14th is only the checkout; from May 12 to 16, the
// nights of the 14th and 15th are full.
test.each([
  ['a first and a last day make a stay', ['05-11', '05-13'], '11-13', '', ''],
  ['if the last day is tapped first, the two are swapped', ['05-13', '05-11'], '11-13', '', ''],
  ['one day alone is not enough', ['05-11'], '11', '', '请选择结束时间'],
  ['a second tap on the first day changes nothing', ['05-11', '05-11'], '11', '', '请选择结束时间'],
  ['a third day starts a new stay', ['05-11', '05-13', '05-12'], '12', '', '请选择结束时间'],
  ['a stay may end on a full day', ['05-12', '05-14'], '12-14', '', ''],
  ['a stay may not include a full night', ['05-12', '05-16'], '12-16', AGAIN, AGAIN],
  ['a stay may not begin on a full day', ['05-14'], '', NO_ROOM, '请选择开始时间'],
  ['a stay may not begin on a full day that is tapped last', ['05-16', '05-14'], '14-16', AGAIN, AGAIN],
  ['a tap on a full day does not replace a complete stay', ['05-11', '05-13', '05-14'], '11-13', NO_ROOM, ''],
  ['a tap on a day that is over does nothing', ['05-09'], '', '', '请选择开始时间'],
  ['a stay may begin today', ['05-10', '05-11'], '10-11', '', ''],
])('choosing days: %s', (_, taps, chosen, told, refusal) => {
  let state = { selected: [] as Selected, told: '' }
  for (const tap of taps) state = select(months, state.selected, dayOf(tap), NOW)
  expect([textOf(state.selected), state.told, complaint(months, state.selected)]).toEqual([chosen, told, refusal])
})

test('a tap on today does nothing if today is full', () => {
  const full = buildMonths([{ useDate: '2026-05-11' }], NOW)
  // May 10, at index 9. It is missing from the bookable days, so it is disabled but not over.
  const today = full[0].date[9]
  expect(select(full, [], today, NOW)).toEqual({ selected: [], told: '' })
})

test('the preset stay is chosen only if the calendar shows its last day', () => {
  const preset = (useDateStart: string, useDateEnd: string) => textOf(presetOf(months, { useDateStart, useDateEnd }))
  // The 14th is full but can be a checkout, so the calendar only has to show it.
  expect(preset('2026-05-11', '2026-05-14')).toBe('11-14')
  expect(preset('2026-06-28', '2026-07-02')).toBe('')
  expect(presetOf(months)).toEqual([])
})

test('the order gets every day of a stay, including the last one', () => {
  const stay = (from: string, to: string) => stayDays(stayOf(months, [dayOf(from), dayOf(to)]), NOW)
  expect(stay('05-10', '05-11')).toEqual([
    { useDate: '2026-05-10', periodPrice: '100.00', desc: '今天' },
    { useDate: '2026-05-11', periodPrice: '100.00', desc: '明天' },
  ])
  // May 11 is tomorrow, but as the first day it gets its weekday; only a later day of the stay can
  // be 明天.
  expect(stay('05-11', '05-12').map(({ desc }) => desc)).toEqual(['周一', '周二'])
  expect(stay('05-12', '05-14').map(({ periodPrice }) => periodPrice)).toEqual(['100.00', '100.00', '0.00'])
  expect(stay('05-17', '05-18')[1].periodPrice).toBe('0.00')
})

test('on a page left open, a stay whose first day is over is replaced by the preset stay of the goods', () => {
  vi.useFakeTimers({ now: parseTime('2026-06-01 08:00:00') })
  const state = goodsState({
    calendarData: ['05-30', '05-31', '06-01'].map((day) => ({ useDate: `2026-${day}`, periodPrice: '' })),
  })
  const defaultProductPeriod = { useDateStart: '2026-06-01', useDateEnd: '2026-06-02' }
  // Runs the callback at once, as if the goods had just loaded, so the new stay is in `state` when
  // `useBooking` returns.
  const onLoaded: GoodsPage['onLoaded'] = (run) =>
    run({ ...state.goodsData!, productPeriodList: days, defaultProductPeriod })
  useBooking({ state, onLoaded, onChosen() {}, selectSpecVal: async () => {} } as Partial<GoodsPage> as GoodsPage)
  expect(state.calendarData.map(({ useDate }) => useDate)).toEqual(['2026-06-01', '2026-06-02'])
  vi.useRealTimers()
})

test('a goods response that arrives while the buyer chooses days is applied after the choice', () => {
  vi.useFakeTimers({ now: NOW })
  const state = goodsState()
  const answer = { ...state.goodsData!, productPeriodList: days }
  let load: Parameters<GoodsPage['onLoaded']>[0] = () => {}
  // Keeps the callback, so the test decides when a response arrives.
  const onLoaded: GoodsPage['onLoaded'] = (run) => void (load = run)
  const page: Partial<GoodsPage> = { state, onLoaded, onChosen() {}, selectSpecVal: async () => {} }
  const booking = useBooking(page as GoodsPage)
  const tap = (date: number) => booking.onSelect(booking.calendar[0].date[date - 1])

  load(answer)
  booking.setShowCalendar()
  tap(20)
  // Arrives between the two taps. If it cleared the 20th, the tap on the 22nd would begin a new
  // stay instead of ending this one.
  load(answer)
  tap(22)
  booking.confirm()
  expect(state.calendarData.map(({ useDate }) => useDate)).toEqual(['2026-05-20', '2026-05-21', '2026-05-22'])
  vi.useRealTimers()
})
