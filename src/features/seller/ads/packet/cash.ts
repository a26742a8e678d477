import { toCents, toYuan, twoDecimals } from '@/utils/money'

type Cash = Record<'cashAmount' | 'cashPacketCount' | 'cashAmountMinimum' | 'cashAmountMaximum', string>

/** Returns the numbers of the form, with amounts in cents. */
export const figuresOf = (form: Cash) => ({
  total: toCents(form.cashAmount),
  count: Number(form.cashPacketCount) || 0,
  low: toCents(form.cashAmountMinimum),
  high: toCents(form.cashAmountMaximum),
})

export function onAmountInput(typed: string) {
  const [whole, ...decimals] = typed.replace(/[^\d.]/g, '').split('.')
  const front = whole.replace(/^0+/, '0')
  return decimals.length ? `${front || 0}.${decimals.join('').slice(0, 2)}` : front
}

export const formatAmountOnBlur = (text: string) => (text && !Number.isNaN(Number(text)) ? twoDecimals(text) : '')

export function amountRangeHint(form: Cash) {
  const { total, count, low, high } = figuresOf(form)
  if (total <= 0 || count <= 0 || total < count) return ''
  const range = count === 1 ? [total, total] : low > 0 && high > 0 ? [low, high] : [1, total - (count - 1)]
  return `单包范围：${range.map(toYuan).join(' ~ ')} 元`
}

/** Changes to the form, and a message, after the user has entered the lowest or highest amount per packet. */
type Assist = Partial<Cash> & { message?: string }

export const onlyOneText = (total: number) => `只有1个红包时，单包金额应等于总金额${toYuan(total)}元`
export const tooLowText = (count: number, high: number) =>
  `最低金额过低，剩余金额超过${count - 1}个红包最高${toYuan(high)}元`

const onlyOne = (total: number, entered: number): Assist => ({
  cashAmountMinimum: toYuan(total),
  cashAmountMaximum: toYuan(total),
  ...(entered !== total && { message: onlyOneText(total) }),
})
const noLowest = (message: string): Assist => ({ cashAmountMinimum: '', message })

/** Works out the highest amount per packet from the lowest amount that the user has entered. */
export function calcMaxAmount(form: Cash): Assist {
  const { total, count, low } = figuresOf(form)
  if (count === 1) return onlyOne(total, low)
  if (low <= 0 || !total || count <= 0) return {}
  if (total < count * low) return noLowest(`总金额不足以按最低${toYuan(low)}元分配${count}个红包`)
  return { cashAmountMaximum: toYuan(total - (count - 1) * low) }
}

export function calcMinAmount(form: Cash): Assist {
  const { total, count, high } = figuresOf(form)
  if (!total || count <= 0 || high <= 0) return {}
  if (count === 1) return onlyOne(total, high)
  const others = count - 1
  if (high > total - others) return { cashAmountMaximum: '', message: `最高金额不得超过${toYuan(total - others)}元` }
  // Round down: otherwise the other packets could need more than the rest of the total.
  const low = Math.floor((total - high) / others)
  if (low > high) return noLowest('最高金额设置过低，无法分配')
  if (total - low > others * high) return noLowest(tooLowText(count, high))
  return { cashAmountMinimum: toYuan(low) }
}
