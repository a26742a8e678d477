import { Format } from './dates'

type Value = number | string | null | undefined

const text = (value: Value) => String(value ?? '')
const dateOf = (ms: number) => Format(new Date(ms), 'yyyy-MM-dd')

/** Functions that templates call to format prices, scores, names and dates. */
export const filters = {
  toFix: (value: Value) => Number(value).toFixed(2),
  toFixNum: (value: Value, digits: number) => Number(value).toFixed(digits),
  toStr: text,
  toNum: (value: Value) => Number(value),
  toFloat: (value: Value) => parseFloat(text(value)),
  toLength: (value: Value) => text(value).length,
  toSplit: (value: Value) => text(value).split('.'),
  /** Returns the Chinese numeral for `n` + 1: 0 becomes "一", 8 becomes "九". */
  toReplace: (n: number): string | undefined => '一二三四五六七八九'[n],
  toAnonymous: (name: Value) => (text(name) ? `${text(name)[0]}****${text(name).at(-2) ?? ''}` : ''),
  getDateTime: (ms: number | string) => dateOf(Number(ms)),
  getDateTime1: (seconds: number | string) => Format(new Date(Number(seconds) * 1000)),
  toReverse: <T>(list: T[]) => list.reverse(),
  toSubstring: (value: Value, from: number, to?: number) => text(value).substring(from, to),
}
