import type { MemberPackage } from '@/api/zozorazor/packages'
import type { RightsRecord } from '@/api/zozorazor/records'
import type { Tone } from '@/components/controls/types'
import { parseTime } from '@/utils/countdown'
import { toCents } from '@/utils/money'
import type { Amount } from '@/utils/types'
import { dotted, fmtDay } from '../shared/texts'

export const RIGHTS_TONES: Record<number, Tone> = { 1: 'orange', 2: 'green', 3: 'orange', 5: 'orange', 7: 'orange' }
export const REFUND_TEXTS: Record<number, string> = { 1: '已申请退款，等待审核', 2: '退款处理中', 3: '已退款' }

export const wholeYuan = (amount?: Amount) => `¥${Math.round(Number(amount) || 0)}`
export const savingOf = ({ originalPrice, salePrice }: MemberPackage) =>
  Math.max(0, toCents(originalPrice) - toCents(salePrice)) / 100

/** Returns the row with the highest rank; the first one if several are equal. */
const best = <Row>(rows: Row[], rank: (row: Row) => number) =>
  rows.reduce<Row | undefined>((found, row) => (found && rank(found) >= rank(row) ? found : row), undefined)

export const cheapest = (packages: MemberPackage[]) => best(packages, ({ salePrice }) => -toCents(salePrice))

export function comparisonOf(packages: MemberPackage[]) {
  const row = (name: string, cell: (one: MemberPackage) => unknown) => ({
    name,
    cells: packages.map((one) => String(cell(one) || '—')),
  })
  const rights = new Set(packages.flatMap(({ rightsList }) => rightsList ?? []))
  return [
    row('售价', ({ salePrice }) => wholeYuan(salePrice)),
    row('人次', ({ timesTotal }) => timesTotal),
    row('时长（天）', ({ periodDays }) => periodDays),
    ...[...rights].map((name) => row(name, ({ rightsList }) => rightsList?.includes(name) && '✓')),
  ]
}

export const membershipInForce = (rights: RightsRecord[]) =>
  rights.find(({ rightsStatus }) => rightsStatus === 2) ??
  rights.find(({ rightsStatus }) => rightsStatus === 1) ??
  best(rights, ({ endTime }) => parseTime(endTime) || 0)

export function statusLineOf(rights: RightsRecord) {
  const [begin, end] = [rights.beginTime, rights.endTime].map((time) => (time ? fmtDay(time) : '—'))
  const left = `剩余 ${rights.remainDays ?? 0} 天`
  const lines: Record<number, string> = {
    1: `将于 ${begin} 生效`,
    2: dotted(`有效期至 ${end}`, left, rights.expireSoon === 1 && '即将到期'),
    3: `权益已用完 · ${end} 到期`,
    4: `已于 ${end} 过期`,
    5: '退款申请处理中',
    6: '会员权益已退款',
    7: `当前套餐已暂停 · ${left}，高优先套餐结束后恢复`,
  }
  return lines[rights.rightsStatus] ?? (rights.rightsStatusDesc || '会员状态待确认')
}

export const figuresOf = (rights: RightsRecord) => [
  { label: '剩余天数', value: rights.remainDays ?? 0 },
  ...(rights.timesTotal ? [{ label: '剩余人次', value: rights.timesRemain ?? 0 }] : []),
  ...(rights.quotaTotal ? [{ label: '剩余额度', value: rights.quotaRemain ?? 0 }] : []),
]
