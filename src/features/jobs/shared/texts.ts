import type { Job, Period } from '@/api/workcore/records'
import type { Tone } from '@/components/controls/types'
import { Format } from '@/utils/dates'
import { toCents } from '@/utils/money'
import type { Amount } from '@/utils/types'

type Maybe = Amount | null | undefined

/** Row of a `FactsCard`. Falsy rows are left out. */
export type Fact = [label: string, value: Maybe, look?: Tone | 'total'] | false | '' | 0 | null | undefined

/** Worker (员工), individual employer and company employer (顾户). */
export const ROLE_NAMES: Record<number, string> = { 1: '员工', 2: '个人顾户', 3: '企业顾户' }
export const WORK_TYPES: Record<number, string> = { 1: '临时工', 2: '钟点工' }
/** Some values of a job's `status`. `JOB_STATUS` has them all. */
export const jobState = { DRAFT: 0, TO_PAY: 1, RECRUITING: 2, FULL: 3, OFF_SHELF: 4 }
/** Values of `status` in a verification (认证), and of a role's `verifyStatus`. */
export const verifyState = { NOT_SUBMITTED: 0, UNDER_REVIEW: 1, VERIFIED: 2, REJECTED: 3, WITHDRAWN: 4 }
/** Values of an application's (报名) `status`. */
export const applicationState = { WAITING: 1, REJECTED: 2, HIRED: 3, CANCELLED: 4 }

export const SETTLEMENTS = { BY_ORDER: '按单结算', BY_QUANTITY: '完单结 · 按用工量' }
const JOB_STATUS = ['待发布', '待支付', '招工中', '已招满', '已下架', '已关闭', '已到期']

export const isGiven = <T>(value: T): value is NonNullable<T> => value !== undefined && value !== null && value !== ''
export const joined = (parts: unknown[], by = ' · ') => parts.filter(Boolean).join(by)

export const money = (value: Maybe) => (isGiven(value) ? `¥${Number(value).toFixed(2)}` : '-')

/** The job's labour cost divided by its headcount. */
export const payPerWorker = ({ laborAmount, headcount }: Job) =>
  isGiven(laborAmount) ? Math.round(toCents(laborAmount) / (Number(headcount) || 1)) / 100 : undefined

/** Parses a date text as local time. Returns NaN if it is invalid. */
export const timeOf = (text: Maybe) => new Date(String(text ?? '').replace(/-/g, '/')).getTime()

export function dateTime(value: Maybe, dateOnly = false) {
  if (!value) return '—'
  const time = timeOf(value)
  return Number.isNaN(time) ? String(value) : Format(new Date(time), dateOnly ? 'yyyy-MM-dd' : undefined)
}

export const dayOf = (text?: string) => text?.slice(0, 10) ?? ''

/** Counts the days of a date range, including both ends. Returns NaN if a date is invalid. */
export const daysFromTo = (from?: string, to?: string) =>
  Math.max(1, Math.round((timeOf(dayOf(to)) - timeOf(dayOf(from))) / 86_400_000) + 1)

/** Formats a price with two decimals. With `short`, whole prices have none. */
export function price(value: Maybe, { short = false } = {}) {
  const amount = Number(value) || 0
  return amount.toFixed(short && Number.isInteger(amount) ? 0 : 2)
}

/** Formats a job's price: "150.00 元/天", with `short` "150 元 / 天". */
export function priceText({ unitPrice, priceUnit }: Job, { short = false } = {}) {
  const parts = (priceUnit ?? '').split('/')
  const unit = short && parts.length === 2 ? parts.map((part) => part.trim()).join(' / ') : priceUnit
  return joined([price(unitPrice, { short }), unit], ' ').trim()
}

/** Returns the unit of the work: "天" if the price unit is "元/天". */
export const workUnit = ({ priceUnit }: Job) => (priceUnit ?? '').replace(/^元\s*\/\s*/, '') || '天'

/** Formats the amount of work (用工量): "3天". With `hours`, the unit "时" becomes "小时". */
export function workAmount(job: Job, { hours = false } = {}) {
  const { quantity, workDays } = job
  const unit = workUnit(job)
  return `${quantity || workDays || 1}${hours && unit === '时' ? '小时' : unit}`
}

export function percent(rate: Maybe, { whole = false } = {}) {
  // Round off floating-point errors: 100 × 0.07 gives 7.000000000000001.
  const value = Math.round((Number(rate) || 0) * 1e8) / 1e6
  return `${value.toFixed(whole || Number.isInteger(value) ? 0 : 1)}%`
}

/** Parses a value that may be JSON text. Returns undefined if the text is invalid. */
export function parsed(text: unknown): unknown {
  try {
    return typeof text === 'string' ? JSON.parse(text) : text
  } catch {
    return undefined
  }
}

const clockOf = (value: unknown) => (typeof value === 'string' ? value : '')

/** Reads periods from a JSON text or a list. Drops empty ones. */
export function parsePeriods(given: unknown): Period[] {
  const list = parsed(given)
  if (!Array.isArray(list)) return []
  return list
    .map((row) => ({ start: clockOf(row?.start), end: clockOf(row?.end) }))
    .filter(({ start, end }) => start || end)
}

export const isWholePeriod = ({ start, end }: Period) => !!start && !!end
export const periodsText = (periods: Period[], by = ' · ') =>
  periods.map(({ start, end }) => joined([start, end], '-')).join(by)

/** Formats the working hours. With `breakSeparator`, the breaks follow, separated by that text. */
export function workTime(job: Job, { breakSeparator = '' } = {}) {
  const work =
    periodsText(parsePeriods(job.workPeriodsJson)) ||
    (job.shiftStart ? joined([job.shiftStart, job.shiftEnd], '-') : '')
  const pauses = breakSeparator && periodsText(parsePeriods(job.restPeriods), breakSeparator)
  return work && pauses ? `${work}（午休 ${pauses}）` : work
}

/** Whether the escrow (托管) of a job is paid. Without a payment status, recruiting and full jobs count as paid. */
export const isPaid = (job?: Job | null) =>
  isGiven(job?.paymentStatus)
    ? Number(job?.paymentStatus) === 1
    : [jobState.RECRUITING, jobState.FULL].includes(Number(job?.status))
export const typeText = (job: Job) => WORK_TYPES[job.workType === 2 ? 2 : 1]
export const statusText = (job: Job) => JOB_STATUS[job.status ?? -1] ?? '—'
/** Returns a job's town, or '' if the job is for a whole district: `town` then repeats the district's name. */
export const townOf = ({ town, district }: Job) => (town === district ? '' : town)
export const placeText = (job: Job, by?: string) => joined([job.province, job.city, job.district, townOf(job)], by)
export const settlementText = (job: Job) =>
  SETTLEMENTS[job.settlementMethod === 'BY_QUANTITY' ? 'BY_QUANTITY' : 'BY_ORDER']
export const payTypeText = (job: Job) =>
  `${job.paymentType === 'PREPAY' ? '岗前预付' : '按单结算'} · ${percent(job.serviceRate, { whole: true })}`

export function matches(keyword: string, texts: (string | undefined)[]) {
  const wanted = keyword.trim().toLowerCase()
  return (
    !wanted ||
    texts.some((text) =>
      String(text ?? '')
        .toLowerCase()
        .includes(wanted),
    )
  )
}
