import solarLunar from 'solarlunar'
import { dayKey } from './rules'

export interface DayCell {
  /** For example "2024-5-1", as `dayKey()` returns it. */
  format: string
  date: number
  /** Whether the day is over. */
  expire: boolean
  lunar: string
}

/** Returns the weeks of a month, from Monday. `first` is its first day. `null` fills the cells before that day. */
export function weeksOf(first: Date, now = Date.now()) {
  const [year, month] = [first.getFullYear(), first.getMonth()]
  const days = Array.from({ length: new Date(year, month + 1, 0).getDate() }, (_, at): DayCell => {
    const date = at + 1
    const lunar = solarLunar.solar2lunar(year, month + 1, date)
    return {
      format: dayKey(new Date(year, month, date)),
      date,
      expire: new Date(year, month, date + 1).getTime() <= now,
      lunar: lunar === -1 ? '' : lunar.dayCn,
    }
  })
  const cells = [...Array<null>((first.getDay() + 6) % 7).fill(null), ...days]
  return Array.from({ length: Math.ceil(cells.length / 7) }, (_, week) => cells.slice(week * 7, week * 7 + 7))
}

export const monthFrom = (day: Date, step = 0) => new Date(day.getFullYear(), day.getMonth() + step, 1)
