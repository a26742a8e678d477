import { parseTime, twoDigits } from './countdown'

type Moment = string | null | undefined
type DateUnit = 's' | 'n' | 'h' | 'd' | 'w' | 'm' | 'q' | 'y'

const UNIT_MS: Record<string, number> = { s: 1000, n: 60_000, h: 3_600_000, d: 86_400_000, w: 604_800_000 }
const UNIT_MONTHS: Record<string, number> = { m: 1, q: 3, y: 12 }
const CHAT_GAP_MS = 180_000

/** Formats a date. A single letter gives the plain number, "MM" two digits, "yy" the last two digits of the year. */
export function Format(date: Date, pattern = 'yyyy-MM-dd hh:mm:ss'): string {
  const fields: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
    [/S/, date.getMilliseconds()],
  ]
  const withYear = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length))
  return fields.reduce(
    (text, [token, value]) => text.replace(token, (run) => (run.length === 1 ? String(value) : twoDigits(value))),
    withYear,
  )
}

export const format = (date: Date, pattern: string) => Format(date, pattern)

/** Adds time to a date. "n" is minutes, "m" months. 31 January plus one month is 2 or 3 March. */
export function DateAdd(date: Date, unit: DateUnit, count: number): Date | undefined {
  const result = new Date(date)
  result.setMilliseconds(0)
  if (unit in UNIT_MS) result.setTime(result.getTime() + count * UNIT_MS[unit])
  else if (unit in UNIT_MONTHS) result.setMonth(result.getMonth() + count * UNIT_MONTHS[unit])
  else return undefined
  return result
}

export const formatNorm = (ms: number | string) => Format(new Date(Number(ms)), 'yyyy年MM月dd日 hh:mm')

export function $formatChatTime(time: Moment) {
  const ms = parseTime(time)
  return Number.isNaN(ms) ? '' : formatNorm(ms)
}

/** Whether a chat repeats the time above the later message: more than three minutes have passed since the earlier. */
export const $isShowTime = (earlier: Moment, later: Moment) => parseTime(later) - parseTime(earlier) > CHAT_GAP_MS
