import type { CaseLine, RefundMoney } from '@/api/business/front/afterSale'
import { toCents, toYuan } from '@/utils/money'
import type { Id } from '@/utils/types'

export interface Choice {
  orderProductId: Id
  currNum: number
  sel: boolean
}
export type BatchRow = CaseLine & Choice

/** The selected goods, as the application form receives them. */
export interface Batch {
  refundInfos: RefundMoney
  /** The selected lines. The line for which the form was opened comes first. */
  batchSelList: BatchRow[]
  /** Choices for all lines, to restore them when the selection opens again. */
  batchGoods: Choice[]
}

function readChoices(text = ''): Partial<Choice>[] {
  try {
    const choices = JSON.parse(text)
    return Array.isArray(choices) ? choices.filter(Boolean) : []
  } catch {
    return []
  }
}

export function batchRows(lines: CaseLine[], batchGoods?: string): BatchRow[] {
  const choices = readChoices(batchGoods)
  return lines.map((line, at) => {
    const before = choices.find((one) => String(one.orderProductId) === String(line.orderProductId))
    const pieces = Math.floor(Number(before?.currNum))
    return { ...line, currNum: Math.min(pieces >= 1 ? pieces : Infinity, line.productNum), sel: !at || !!before?.sel }
  })
}

/** Returns the rows that change together with `row`: those of the same product. The first row changes alone. */
export const twinsOf = ([first, ...others]: BatchRow[], row: BatchRow) =>
  row === first ? [row] : others.filter(({ productId }) => productId === row.productId)

/** Changes the number of pieces by one. If that is not allowed, returns a message that says why. */
export function stepRow(rows: BatchRow[], row: BatchRow, by: 1 | -1) {
  if (row.currNum + by > row.productNum) return '不能超出最大限制'
  if (row.currNum + by < 1) return '不能低于最小限制'
  for (const twin of twinsOf(rows, row)) twin.currNum = Math.max(1, Math.min(twin.currNum + by, twin.productNum))
}

export const rowAmount = ({ moneyAmount, currNum, productNum }: BatchRow) =>
  Number(moneyAmount) ? toYuan(Math.floor((toCents(moneyAmount) * currNum) / productNum)) : undefined

export const productInfos = (rows: Omit<Choice, 'sel'>[]) =>
  rows.map(({ orderProductId, currNum }) => `${orderProductId}-${currNum}`).join(',')
