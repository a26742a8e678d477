import { serverNow } from '@/platform/serverTime'
import { twoDigits } from '@/utils/countdown'
import { Format } from '@/utils/dates'

/** Year, month, day, hour, minute, second. */
export type Moment = number[]
export type Bounds = [least: Moment, most: Moment]

/** For each mode: the parts of a `Moment` that it shows, as arguments of `slice`. The comments are examples. */
export const modes = {
  /** 2024-05 */
  month: [0, 2],
  /** 2024-05-01 */
  date: [0, 3],
  /** 2024-05-01 09:30 */
  minute: [0, 5],
  /** 2024-05-01 09:30:00 */
  datetime: [0, 6],
  /** 09:30 */
  time: [3, 5],
  /** 09:30:00 */
  seconds: [3, 6],
} as const
export type Mode = keyof typeof modes

export interface MomentProps {
  mode?: Mode
  /** Earliest and latest choice: a text in the mode's format, a day, 'today' or 'now'. */
  min?: string
  max?: string
  title?: string
  placeholder?: string
  clearable?: boolean
  boxed?: boolean
  disabled?: boolean
}

const MIN = [1900, 1, 1, 0, 0, 0]
const MAX = [2099, 12, 31, 23, 59, 59]
const UNITS = '年月日时分秒'
const BEFORE = ['', '-', '-', ' ', ':', ':']

export const hasDay = (mode: Mode) => modes[mode][0] === 0

/** Parses a text. Missing parts come from `rest`. Times without a day get the same day, to be comparable. */
export function read(text: string | null | undefined, mode: Mode, rest = MIN): Moment | undefined {
  const now = text === 'now' || text === 'today'
  const whole = now ? Format(new Date(serverNow()), text === 'now' ? undefined : 'yyyy-MM-dd') : text
  const parts = whole?.match(/\d+/g)?.map(Number)
  if (!parts) return undefined
  const given = hasDay(mode) ? parts : [...MIN.slice(0, 3), ...parts.slice(parts[0] > 24 ? 3 : 0)]
  return rest.map((other, at) => given[at] ?? other)
}

export function write(moment: Moment, mode: Mode) {
  const [from, to] = modes[mode]
  return moment
    .slice(from, to)
    .map((part, at) => (at ? BEFORE[from + at] : '') + twoDigits(part))
    .join('')
}

export function boundsOf(mode: Mode, min?: string, max?: string): Bounds {
  const last = hasDay(mode) ? MAX : endOfDay(MIN)
  return [read(min, mode) ?? MIN, read(max, mode, MAX) ?? last]
}

const isBefore = (a: Moment, b: Moment) => write(a, 'datetime') < write(b, 'datetime')

/** Returns the lowest and highest value of one part, given the parts before it. */
function span(moment: Moment, at: number, [least, most]: Bounds) {
  const follows = (bound: Moment) => bound.slice(0, at).every((part, before) => part === moment[before])
  const last = at === 2 ? new Date(moment[0], moment[1], 0).getDate() : MAX[at]
  const from = follows(least) ? least[at] : MIN[at]
  return [from, Math.max(from, follows(most) ? Math.min(most[at], last) : last)]
}

/** Returns the nearest valid moment within the bounds. */
export function within(moment: Moment, bounds: Bounds) {
  const [least, most] = bounds
  if (isBefore(moment, least)) return least
  if (isBefore(most, moment)) return most
  const kept: Moment = []
  moment.forEach((part, at) => {
    const [from, to] = span(kept, at, bounds)
    kept.push(Math.min(Math.max(part, from), to))
  })
  return kept
}

export function wheels(moment: Moment, mode: Mode, bounds: Bounds) {
  const [first, end] = modes[mode]
  return moment.slice(first, end).map((_, index) => {
    const [from, to] = span(moment, first + index, bounds)
    return Array.from({ length: to - from + 1 }, (_, step) => ({
      value: from + step,
      text: twoDigits(from + step) + UNITS[first + index],
    }))
  })
}

export const endOfDay = (moment: Moment) => [...moment.slice(0, 3), ...MAX.slice(3)]

export function nextDay([year, month, day]: Moment): Moment {
  const next = new Date(year, month - 1, day + 1)
  return [next.getFullYear(), next.getMonth() + 1, next.getDate(), ...MIN.slice(3)]
}

/** Formats a period as "2024年05月01日-2024年05月31日". */
export const daysText = (range: readonly string[]) =>
  range.map((end) => end.replace(/^(\d+)-(\d+)-(\d+).*/, '$1年$2月$3日')).join('-')
