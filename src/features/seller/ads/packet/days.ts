/*
 * Converts activity days between single dates and a compact text such as
 * `2024-05-01~2024-05-03,2024-05-08`, and handles the daily time window of the wheels. Days stay
 * zero-padded `yyyy-MM-dd` strings, so sorting and comparing them as text follows the calendar.
 */
import type { DayEntry, SellerAd } from '@/api/promotion/seller/adLottery'
import { parseTime, twoDigits } from '@/utils/countdown'
import { Format } from '@/utils/dates'

const DAY_FORM = /^\d{4}-\d{2}-\d{2}$/
/**
 * Caps the days expanded from one range, so a far-off end cannot make the loop run on.
 */
const MAX_DAYS = 3660

export const dateOf = (time?: string | null) => (time ?? '').split(' ')[0]
const formatDay = (date: Date) => Format(date, 'yyyy-MM-dd')
/**
 * Formatting the parsed date back exposes impossible days: 2024-02-30 does not come back
 * unchanged.
 */
const isDay = (day: string) => DAY_FORM.test(day) && formatDay(new Date(parseTime(day))) === day
const sorted = (days: string[]) => [...new Set(days)].sort()

function nextDay(day: string) {
  const date = new Date(parseTime(day))
  date.setDate(date.getDate() + 1)
  return formatDay(date)
}

/**
 * A single day becomes a range that ends on itself.
 */
const parseTimeStr = (timeStr: string) =>
  timeStr
    .split(',')
    .map((item) => item.trim().split('~'))
    .map(([start, end]) => ({ start, end: end || start }))
    .filter(({ start }) => DAY_FORM.test(start))

export const expandTimeStrDays = (timeStr: string) =>
  parseTimeStr(timeStr).flatMap(({ start, end }) => {
    const days: string[] = []
    // An invalid end drops the whole range; a reversed range also yields no days.
    if (!isDay(start) || !isDay(end)) return days
    for (let day = start; day <= end && days.length < MAX_DAYS; day = nextDay(day)) days.push(day)
    return days
  })

export function buildTimeStr(days: string[]) {
  const runs: string[][] = []
  for (const day of sorted(days.filter(Boolean))) {
    const run = runs.at(-1)
    // Extends the current run by overwriting its end, so a run holds one or two days. May 1, 2 and
    // 4 give `[1, 2]` and `[4]`.
    if (run && nextDay(run.at(-1)!) === day) run[1] = day
    else runs.push([day])
  }
  return runs.map((run) => run.join('~')).join()
}

export const parseFairDates = (entries: DayEntry[]) =>
  sorted(
    entries.map((entry) => dateOf(typeof entry === 'string' ? entry : entry?.date)).filter((day) => DAY_FORM.test(day)),
  )

const span = (start: string, end: string) => (end && end !== start ? `${start}~${end}` : start)

/**
 * Prefers the stored text, then the first day list that is not null, then the start and end times.
 */
export function buildEchoTimeStr(record: SellerAd) {
  const listed = record.timeDateList ?? record.timeDates ?? record.dateList ?? record.fairDates
  if (record.timeStr?.trim()) return record.timeStr.trim()
  if (Array.isArray(listed) && listed.length) return buildTimeStr(parseFairDates(listed))
  return record.startTime ? span(dateOf(record.startTime), dateOf(record.endTime)) : ''
}

export const getActivityTimeText = ({ timeStr, startTime, endTime }: SellerAd) =>
  timeStr?.trim() || span(startTime?.trim() ?? '', endTime?.trim() ?? '') || '-'

/**
 * Without a day argument the date is the 1st, so January 31 still leads to February, and December
 * leads to January of the next year.
 */
export const getDefaultFairDates = (now = new Date()) =>
  [0, 1].map((ahead) => Format(new Date(now.getFullYear(), now.getMonth() + ahead), 'yyyy-MM')).join()

export const getWeekText = (day: string) =>
  isDay(day) ? `周${'日一二三四五六'[new Date(parseTime(day)).getDay()]}` : ''

export const usageTimeOptions = [
  { value: 1, label: '全天', start: '00:00:00', end: '23:59:59' },
  { value: 2, label: '早市', start: '06:00:00', end: '08:59:59' },
  { value: 3, label: '午市', start: '11:00:00', end: '13:59:59' },
  { value: 4, label: '晚市', start: '17:00:00', end: '20:59:59' },
  { value: 5, label: '夜市', start: '21:00:00', end: '23:59:59' },
]

/** Positions of the seven wheels: hour, minute and second of the start, a fixed "至", then the same for the end. */
export const wheelsOf = (start: string, end: string) => [...start.split(':'), '0', ...end.split(':')].map(Number)
export const windowOf = (wheels: number[]) =>
  [0, 4].map((at) =>
    wheels
      .slice(at, at + 3)
      .map(twoDigits)
      .join(':'),
  )

/** Moves the end to one second after the start if the start was turned to the end or later. */
export function onColumnChange(before: number[], wheels: number[]) {
  const [start, end] = windowOf(wheels)
  // Fixed-width times compare correctly as text. Turning only the end never moves it here.
  if (start === windowOf(before)[0] || start < end) return wheels
  // A start of 10:00:00 with an end of 09:30:00 gives 36001, so the end becomes 10:00:01. The cap
  // keeps the end within the day.
  const pushed = Math.min(86_399, wheels[0] * 3600 + wheels[1] * 60 + wheels[2] + 1)
  return [...wheels.slice(0, 4), Math.floor(pushed / 3600), Math.floor(pushed / 60) % 60, pushed % 60]
}
