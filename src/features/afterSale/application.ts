import type { Query } from '@/platform/page'
import { toCents, toYuan } from '@/utils/money'
import type { Amount } from '@/utils/types'
import { kind } from './rules'

interface Entry {
  afsType: number
  /** 1: the buyer has received the goods. 0: not yet. If omitted, the form asks for it. */
  goodsState?: 0 | 1
  /** Types of reasons to load: the first for `goodsState` 0, the second for 1. An exchange sends no type. */
  reasons: (105 | 106 | 107 | undefined)[]
  /** Name of the service in the form's texts, such as "退款". */
  word: string
}

const OF_ORDER: Entry = { afsType: kind.REFUND, goodsState: 0, reasons: [105], word: '退款' }
const SERVICES: Record<string, Entry | undefined> = {
  0: { afsType: kind.REFUND, reasons: [105, 106], word: '退款' },
  1: { afsType: kind.RETURN, goodsState: 1, reasons: [107, 107], word: '退货' },
  2: { afsType: kind.EXCHANGE, goodsState: 1, reasons: [], word: '换货' },
}

export const FROM_SERVICE = 'selecTService'
export const entryOf = ({ sourceType, serviceType = '' }: Query) =>
  (sourceType === FROM_SERVICE && SERVICES[serviceType]) || OF_ORDER

/** Returns the typed amount, limited to between 0.01 and `most`. Returns '' if it is not a number. */
export function settleAmount(typed: string, most: Amount) {
  const amount = Number(typed)
  if (!/^\d+(\.\d+)?$/.test(String(amount))) return ''
  return toYuan(Math.min(Math.max(1, toCents(amount)), toCents(most)))
}
