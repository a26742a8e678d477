import type { DemandPoolItem, Overview, QuoteContext } from '@/api/zozorazor/matchmaker'
import type { Address } from '@/platform/page'
import { firstMessage } from '@/utils/checks'
import { toCents } from '@/utils/money'
import { dotted, fmtMoney } from '../shared/texts'

/**
 * With 3 left of 10 this gives 7 used and 30 percent. The limits cover a remainder above the
 * quota: 12 of 10 gives 0 used and 100 percent. A quota of 0 gives 0 percent instead of dividing
 * by zero.
 */
export function quotaOf({ quoteRemain, orderQuota }: Overview) {
  const [left, all] = [quoteRemain ?? 0, orderQuota ?? 0]
  return { left, used: Math.max(0, all - left), percent: all ? Math.min(100, Math.round((100 * left) / all)) : 0 }
}

export interface Todo {
  title: string
  desc: string
  tag: string
  to?: Address
  warns?: boolean
}

/**
 * Counts of 0 or undefined hide their row. The quota row tests a comparison instead, so that a
 * remainder of 0 still warns while an unknown one does not.
 */
export function todosOf(overview: Overview) {
  const {
    servingOrderCount: serving,
    waitMeetCount: meet,
    waitSettleCount: settle,
    auditTodoCount: audit,
    quoteRemain,
  } = overview
  // prettier-ignore
  const rows: [holds: unknown, todo: Todo][] = [
    [serving, { title: '服务中订单待推进', desc: `共 ${serving} 单，请及时跟进议价与见面安排`, tag: '进行中', to: '/ly/mm/pool' }],
    [meet, { title: '待安排 / 待确认见面', desc: `共 ${meet} 单，建议 24 小时内完成安排`, tag: '今日', to: '/ly/mm/pool' }],
    [settle, { title: '待结算订单', desc: `共 ${settle} 单，争议期结束后自动结算`, tag: '待结算' }],
    [audit, { title: '资质待补件', desc: `共 ${audit} 项材料待补充或审核`, tag: '紧急', to: '/ly/mm/qualification', warns: true }],
    [quoteRemain != null && quoteRemain <= 3, { title: '接单额度不足', desc: `剩余 ${quoteRemain} 单，可购买接单额度套餐`, tag: '提示', to: '/ly/mm/member' }],
  ]
  return rows.filter(([holds]) => holds).map(([, todo]) => todo)
}

const UNKNOWN = '资料待完善'

export const previewLineOf = ({ age, educationDesc, occupation, regionDesc }: DemandPoolItem) =>
  dotted(age && `${age} 岁`, educationDesc, occupation, regionDesc) || UNKNOWN

export const linesOf = (item: DemandPoolItem) => [
  dotted(item.age && `${item.age} 岁`, item.height && `${item.height}cm`, item.educationDesc, item.occupation) ||
    UNKNOWN,
  dotted(item.regionDesc, item.distanceKm && `${item.distanceKm}km`, `资料完整度 ${item.completeness ?? 0}%`),
]

/**
 * `Number` makes an amount such as "0" count as not set, though the string itself is truthy. A
 * minimum of 2000 without a maximum reads "¥2000 起".
 */
export const budgetOf = ({ budgetMin, budgetMax }: DemandPoolItem) =>
  !Number(budgetMin) ? '面议' : Number(budgetMax) ? `¥${budgetMin}-${budgetMax}` : `¥${budgetMin} 起`

export const QUOTE_STATES: Record<number, string> = { 1: '待用户确认', 2: '用户已接受', 3: '已终止' }

export const pairMeta = ({ userAge, candidateAge, matchScore }: QuoteContext) =>
  dotted(
    userAge && `需求方 ${userAge} 岁`,
    candidateAge && `候选方 ${candidateAge} 岁`,
    matchScore && `匹配分 ${Math.round(matchScore)}`,
  ) || '资料加载中'

/**
 * Both limits are required, and a limit of 0 counts as given.
 */
const hasRange = ({ suggestMin, suggestMax }: QuoteContext) => suggestMin != null && suggestMax != null

export const suggestText = (context: QuoteContext) =>
  hasRange(context) ? `${fmtMoney(context.suggestMin)} ~ ${fmtMoney(context.suggestMax)}` : '未设置'

/**
 * The first message that applies is returned, so the order is the order of priority. Both ends of
 * the suggested range are still inside it; beyond them a remark is required. The test for days is
 * negated so that text which is not a number, being NaN, is refused too.
 */
export function quoteMessage({ fee, days, remark }: Record<'fee' | 'days' | 'remark', string>, context: QuoteContext) {
  const cents = toCents(fee)
  const isOutside = hasRange(context) && (cents < toCents(context.suggestMin) || cents > toCents(context.suggestMax))
  return firstMessage(
    cents <= 0 && '请填写报价金额',
    !(Number(days) > 0 && Number(days) <= 365) && '服务周期需在 1~365 天',
    isOutside && !remark.trim() && '超出建议区间需填写说明',
  )
}
