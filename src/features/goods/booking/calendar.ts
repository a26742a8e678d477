import type { BookableDay, PresetStay } from '@/api/goods/front/goods'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from '@/utils/countdown'
import { Format } from '@/utils/dates'
import type { StayDay } from '../state'

const DAY_MS = 86_400_000
/** The current month and at most six more. */
const MAX_MONTHS = 7
const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

const NO_ROOM = '你选择的时间暂时无房'
const NO_ROOM_INSIDE = '你选择的时间暂时无房，请重新选择'

/** A day of the calendar. */
export interface Cell {
  date: number
  /** Midnight in local time. */
  timeStamp: number
  /** The day is over. */
  expire: boolean
  /** The day is still to come and cannot be booked. */
  disabled: boolean
  /** 0 if no price is shown. */
  price: number
}

export interface Month {
  year: number
  month: number
  /** Empty cells before the 1st. Weeks begin on Sunday. */
  blanks: number
  date: Cell[]
}

function monthFrom(first: Date, prices: Map<number, number>, now: number): Month {
  const [year, month] = [first.getFullYear(), first.getMonth()]
  const length = new Date(year, month + 1, 0).getDate()
  const date = Array.from({ length }, (_, at): Cell => {
    const timeStamp = new Date(year, month, at + 1).getTime()
    const expire = timeStamp + DAY_MS < now
    return {
      date: at + 1,
      timeStamp,
      expire,
      disabled: !expire && !prices.has(timeStamp),
      price: (!expire && prices.get(timeStamp)) || 0,
    }
  })
  return { year, month: month + 1, blanks: first.getDay(), date }
}

/**
 * Returns the months from now to the checkout after the last free night. If that night is in the current month or too
 * far ahead, returns all seven.
 */
export function buildMonths(days: BookableDay[], now = serverNow()): Month[] {
  const prices = new Map(days.map(({ useDate, periodPrice }) => [parseTime(useDate), Number(periodPrice) || 0]))
  const last = new Date(parseTime(days.at(-1)?.useDate))
  const today = new Date(now)
  // The checkout is on the day after the last night.
  if (last.getMonth() !== today.getMonth()) last.setDate(last.getDate() + 1)
  const months: Month[] = []
  while (months.length < MAX_MONTHS) {
    const month = monthFrom(new Date(today.getFullYear(), today.getMonth() + months.length, 1), prices, now)
    months.push(month)
    if (months.length > 1 && month.year === last.getFullYear() && month.month === last.getMonth() + 1) break
  }
  return months
}

export const hasRoom = (days: BookableDay[]) =>
  buildMonths(days).some(({ date }) => date.some(({ expire, disabled }) => !expire && !disabled))

/** The chosen days: none, the first, or the first and the last. */
export type Selected = Cell[]

/** Returns every day from the first to the last chosen one, including both. */
export function stayOf(months: Month[], selected: Selected): Cell[] {
  if (!selected.length) return []
  const [from, to] = [selected[0].timeStamp, selected.at(-1)!.timeStamp]
  return months.flatMap(({ date }) => date).filter(({ timeStamp }) => from <= timeStamp && timeStamp <= to)
}

/** Returns the first and last day of a preset stay, or nothing if the calendar does not show its last day. */
export function presetOf(months: Month[], preset?: Partial<PresetStay> | null): Selected {
  const [from, to] = [parseTime(preset?.useDateStart), parseTime(preset?.useDateEnd)]
  const days = months.flatMap(({ date }) => date)
  const first = days.find(({ timeStamp }) => from <= timeStamp && timeStamp <= to)
  const last = days.find(({ timeStamp }) => timeStamp === to)
  return first && last ? [first, last] : []
}

/** Whether a night of the stay is full. The last day is the checkout and needs no room. */
const isFull = (stay: Cell[]) => stay.slice(0, -1).some(({ disabled }) => disabled)

/** Returns the chosen days after a tap on `day`, and a message for the buyer or ''. */
export function select(
  months: Month[],
  selected: Selected,
  day: Cell,
  now = serverNow(),
): { selected: Selected; told: string } {
  const isToday = day.timeStamp <= now
  if (day.expire || (isToday && day.disabled)) return { selected, told: '' }
  const anew = selected.length !== 1
  if (anew && day.disabled) return { selected, told: NO_ROOM }
  const next =
    anew || selected[0].timeStamp === day.timeStamp
      ? [day]
      : [...selected, day].sort((a, b) => a.timeStamp - b.timeStamp)
  return { selected: next, told: isFull(stayOf(months, next)) ? NO_ROOM_INSIDE : '' }
}

/** Returns why the chosen days are no valid stay, or '' if they are. */
export function complaint(months: Month[], selected: Selected): string {
  if (isFull(stayOf(months, selected))) return NO_ROOM_INSIDE
  return ['请选择开始时间', '请选择结束时间'][selected.length] ?? ''
}

/** Converts days of the calendar for the page and the order. */
export function stayDays(days: Cell[], now = serverNow()): StayDay[] {
  const today = new Date(now)
  const tomorrow = new Date(today.getFullYear(), today.getMonth(), today.getDate() + 1).getTime()
  const descOf = (timeStamp: number, at: number) => {
    if (at === 0 && timeStamp <= now) return '今天'
    return at > 0 && timeStamp === tomorrow ? '明天' : WEEKDAYS[new Date(timeStamp).getDay()]
  }
  return days.map(({ timeStamp, price }, at) => ({
    useDate: Format(new Date(timeStamp), 'yyyy-MM-dd'),
    periodPrice: price.toFixed(2),
    ...((at === 0 || at === days.length - 1) && { desc: descOf(timeStamp, at) }),
  }))
}

/** Whether the first day of the stay is over, which happens if the page stays open. */
export const isPast = ([first]: StayDay[], now = serverNow()) => parseTime(first?.useDate) + DAY_MS <= now

/** "2026-05-09" as "5月9日". */
export const dayText = (useDate: string) => Format(new Date(parseTime(useDate)), 'M月d日')
