import type { PricePeriod, SellerProduct, SpecValue } from '@/api/goods/seller/goodsRecord'
import { firstMessage } from '@/utils/checks'
import type { Amount } from '@/utils/types'

export const MARKET_TIP = '市场价需为7日内实际成交价，严禁虚报。'
const SAME_DAY = '使用时间段不能选择同一天！'

/** A pair of prices and its date ranges. A range is its first and last day, or empty. */
export interface PriceRow {
  periodPrice: Amount
  marketPeriodPrice: Amount
  frameTime: string[][]
}

export const blankPriceRow = (): PriceRow => ({ periodPrice: '', marketPeriodPrice: '', frameTime: [[]] })

/** Groups periods with equal prices into one row: all of them, or only neighbours. */
export function priceRowsOf(periods: PricePeriod[], join: 'all' | 'neighbours') {
  const rows: PriceRow[] = []
  for (const { periodPrice, marketPeriodPrice, startDate, endDate } of periods) {
    const frame = startDate && endDate ? [startDate.slice(0, 10), endDate.slice(0, 10)] : []
    const same = rows
      .slice(join === 'all' ? 0 : -1)
      .find((row) => row.periodPrice === periodPrice && row.marketPeriodPrice === marketPeriodPrice)
    if (same) same.frameTime.push(frame)
    else rows.push({ periodPrice, marketPeriodPrice, frameTime: [frame] })
  }
  return rows
}

const periodsOf = (rows: PriceRow[]): PricePeriod[] =>
  rows.flatMap(({ periodPrice, marketPeriodPrice, frameTime }) =>
    frameTime.map(([start, end]) => ({
      startDate: `${start} 00:00:00`,
      endDate: `${end} 23:59:59`,
      marketPeriodPrice,
      periodPrice,
    })),
  )

/** Returns a message if the range overlaps another one. One range may end on the day on which another begins. */
function conflictOf(rows: PriceRow[], row: number, frame: number, [start, end]: string[]) {
  for (const [r, { frameTime }] of rows.entries()) {
    for (const [f, [from, to]] of frameTime.entries()) {
      if (!from || (r === row && f === frame)) continue
      const other = `第【${r + 1}】条价格的第【${f + 1}】条时间`
      if (from <= start && start < to) return `开始时间已被${other}所包含！`
      if (from < end && end <= to) return `结束时间已被${other}所包含！`
      if (start < from && to <= end) return `时间包含了上面${other}范围！`
    }
  }
}

/** Returns the range after the seller's choice, with a message if the choice is refused. */
export function afterChoice(rows: PriceRow[], row: number, frame: number, days: string[], earliest = '') {
  const held = rows[row].frameTime[frame]
  if (days.length !== 2) return { range: held }
  if (days[0] === days[1]) return { range: held, message: SAME_DAY }
  if (days[0] < earliest) return { range: held, message: '选择的开始时间不能在今天之前！' }
  const message = conflictOf(rows, row, frame, days)
  return { range: message ? [] : days, message }
}

/** Returns messages about missing entries, row by row. */
export function gapsOf(rows: PriceRow[]): string[] {
  if (!rows.length) return ['请输入价格！']
  return rows.flatMap(({ periodPrice, marketPeriodPrice, frameTime }) => {
    if (!periodPrice) return '请输入价格！'
    if (!marketPeriodPrice) return '请输入市场价！'
    return frameTime.flatMap(([start, end]) => (!start || !end ? '请选择使用时间段' : start === end ? SAME_DAY : []))
  })
}

export const pricesMessage = (rows: PriceRow[]) =>
  firstMessage(
    ...rows.flatMap((row, at) => {
      const [price, market] = [row.periodPrice, row.marketPeriodPrice].map((text) => parseFloat(String(text)))
      return [
        !(price > 0) && `第 ${at + 1} 项的价格无效`,
        Number.isNaN(market) && `第 ${at + 1} 项的市场价无效`,
        price >= market && `第 ${at + 1} 项的销售价不能高于市场价`,
      ]
    }),
  )

/** Returns a booking as one product. Its own prices are those of the first row. */
export const bookingProduct = (rows: PriceRow[], specInfoList: SpecValue[], productStock: Amount): SellerProduct => ({
  productPeriodList: periodsOf(rows),
  specInfoList,
  marketPrice: rows[0].marketPeriodPrice,
  productPrice: rows[0].periodPrice,
  productStock,
  state: 1,
})

/** Reads the specification values of a stored booking, which has them as lists separated by commas. */
export function valuesOf({ specs, specIds, specValues, specValueIds }: SellerProduct): SpecValue[] {
  const listed = (text?: string | null) => (text ? String(text).split(',') : [])
  return listed(specValues).map((specValue, at) => ({
    specId: listed(specIds)[0],
    specName: listed(specs)[0],
    specValue,
    specValueId: listed(specValueIds)[at],
  }))
}
