/*
 * Converts a job between the backend's record, the state a form edits and the body that is sent
 * back. A record passes through writingOf into a Writing, firstFault judges that before a publish
 * or relist, and payload builds the body from it. The functions share no state and leave their
 * arguments unchanged, so the form can call them again after each edit, also for fees, unit groups
 * and refusals.
 */
import type { Dictionaries, Job, JobBody, Named, Period, PlaceNames } from '@/api/workcore/records'
import { toCents, toYuan } from '@/utils/money'
import type { Answer } from '@/utils/request'
import { LEVELS } from '../region/chain'
import { givenId } from '../shared/client'
import { dayOf, isGiven, isWholePeriod, jobState, parsePeriods } from '../shared/texts'

/**
 * Returns a new object on each call, so two forms never share fields. Its keys also tell writingOf
 * which fields have a default.
 */
export const blankForm = () => ({
  jobId: '',
  workType: 1,
  headcount: 1 as number | string,
  quantity: 1 as number | string,
  unitPrice: '' as number | string,
  ...{ address: '', requirement: '', description: '', workStartDate: '', workEndDate: '' },
  ...{ province: '', city: '', district: '', town: '', shiftStart: '', shiftEnd: '' },
  settlementMethod: 'BY_ORDER',
  paymentType: 'PREPAY',
  urgent: 0,
})

/** Fields of the job form. The form of an existing job also holds all other fields of its record. */
export type JobForm = ReturnType<typeof blankForm> & Pick<Job, 'jobCode' | 'jobName' | 'priceUnit' | 'village'>

/** Everything that is edited in the job form: its fields, the chosen records and the time periods. */
export interface Writing {
  form: JobForm
  category?: Named
  jobType?: Named
  unit?: Named
  workPeriods: Period[]
  restPeriods: Period[]
}

export const blankPeriod = (): Period => ({ start: '', end: '' })

/**
 * Looks up the records that the job names only by code or unit name. Without a match they stay
 * undefined, and payload falls back to the job's own code, name and unit.
 */
export function writingOf(job: Job, jobId: string, { categories, units }: Dictionaries): Writing {
  const isOwnType = ({ code }: Named) => code === job.jobCode
  const category = categories?.find(({ jobs }) => jobs?.some(isOwnType))
  const periods = parsePeriods(job.workPeriodsJson)
  const defaults = blankForm()
  // A value that isGiven rejects is dropped if blankForm has a default for its key, so that the
  // default survives the spread below.
  const given = Object.entries(job).filter(([key, value]) => isGiven(value) || !(key in defaults))
  return {
    form: {
      ...defaults,
      ...Object.fromEntries(given),
      jobId,
      workStartDate: dayOf(job.workStartDate),
      workEndDate: dayOf(job.workEndDate),
    },
    category,
    jobType: category?.jobs?.find(isOwnType),
    unit: units?.find(({ name }) => name === job.priceUnit),
    workPeriods: periods.length ? periods : [{ start: job.shiftStart ?? '', end: job.shiftEnd ?? '' }],
    restPeriods: parsePeriods(job.restPeriods),
  }
}

/**
 * Longer text already holds a time: '2026-01-01T08:00:00' only loses its T, while '2026-01-01'
 * gets the given time. Blank text gives null.
 */
function moment(day: string, time: string) {
  const text = day.trim()
  return text.length > 10 ? text.replace('T', ' ') : text ? `${text} ${time}` : null
}

/**
 * The result must depend on the arguments alone: usePublishing compares bodies built with an empty
 * requestId to detect edited contents.
 */
export function payload(writing: Writing, requestId: string): JobBody {
  const { form, category, jobType, unit, workPeriods, restPeriods } = writing
  // Once a category is chosen, the trade (工种) comes from it, and never from the loaded job.
  const trade = category ? jobType : { code: form.jobCode, name: form.jobName }
  // Filtered first, because the shift spans what is left: 08:00–12:00 and 13:00–18:00 give 08:00
  // and 18:00. Nothing sorts the periods, so their order in the form counts.
  const work = workPeriods.filter(isWholePeriod)
  const fields = { ...form }
  delete fields.village
  return {
    ...fields,
    requestId,
    jobId: givenId(form.jobId) || undefined,
    jobCode: trade?.code ?? '',
    jobName: trade?.name ?? '',
    priceUnit: unit?.name ?? form.priceUnit ?? '',
    unitPrice: Number(form.unitPrice),
    quantity: Number(form.quantity),
    headcount: Number(form.headcount),
    workStartDate: moment(form.workStartDate, '00:00:00'),
    workEndDate: moment(form.workEndDate, '23:59:59'),
    workPeriods: work,
    restPeriods: restPeriods.filter(isWholePeriod),
    shiftStart: work[0]?.start ?? '',
    shiftEnd: work.at(-1)?.end ?? '',
    paymentType: 'PREPAY',
  }
}

export function isComplete({ form, category, unit, workPeriods }: Writing, reshelf: boolean) {
  const common = [
    form.workStartDate,
    form.workEndDate,
    form.address.trim(),
    form.settlementMethod,
    ...LEVELS.map((level) => form[level]),
  ]
  // Number('') is 0 and Number('abc') is NaN, so empty or unreadable input fails this test.
  const priced = category && unit && [form.unitPrice, form.quantity, form.headcount].every((value) => Number(value) > 0)
  return common.every(Boolean) && workPeriods.some(isWholePeriod) && (reshelf || !!priced)
}

/**
 * Compares times as text, which needs zero-padded values such as '08:00' < '18:00'. A shift from
 * '22:00' to '06:00' does not pass, and neither does an empty end.
 */
const runsForward = ({ start, end }: Period) => !!start && start < end

/**
 * Completeness comes first, so the date comparison below never sees an empty date.
 */
export function firstFault(writing: Writing, reshelf: boolean) {
  if (!isComplete(writing, reshelf)) return '请补齐必填的招工信息'
  if (writing.form.workEndDate < writing.form.workStartDate) return '结束日期不能早于开始日期'
  if (!writing.workPeriods.every(runsForward)) return '请选择完整的用工时段'
  if (writing.restPeriods.some((rest) => (rest.start || rest.end) && !runsForward(rest))) return '请检查休息时段'
}

/**
 * The finite test alone would not do: Number(null) and Number('') are 0 and would count as a rate.
 */
const rateOr = (rate: unknown, usual: number) => (isGiven(rate) && Number.isFinite(Number(rate)) ? Number(rate) : usual)

/** Estimates the fees of a job. Rounds each of them to a cent, so that the displayed amounts add up. */
export function feesOf(form: JobForm, rates: Dictionaries = {}) {
  const [serviceRate, paymentRate] = [rateOr(rates.serviceRate, 0.03), rateOr(rates.paymentFeeRate, 0.006)]
  // NaN from unreadable input becomes 0. With the usual rates, 100 × 2 × 3 gives 60000 cents of
  // labor, 1800 for service, 371 for payment (61800 × 0.006 = 370.8) and 62171 in total.
  const labor = toCents(Number(form.unitPrice) * Number(form.quantity) * Number(form.headcount) || 0)
  const service = Math.round(labor * serviceRate)
  const payment = Math.round((labor + service) * paymentRate)
  return {
    ...{ serviceRate, paymentRate, labor: toYuan(labor), service: toYuan(service), payment: toYuan(payment) },
    ...{ escrow: toYuan(labor + service), total: toYuan(labor + service + payment) },
  }
}

const UNIT_GROUPS: Record<string, string> = {
  TIME: '按时间',
  AREA: '按面积',
  VOLUME: '按体积',
  COUNT: '按件数 · 数量',
  WEIGHT: '按重量',
  LENGTH: '按长度',
  PACKAGE: '包干价',
}

export function unitGroups(units: NonNullable<Dictionaries['units']>) {
  // Stays aligned with units by index, which the filter below relies on. A type unknown to
  // UNIT_GROUPS forms a group after the known ones.
  const types = units.map(({ valueType }) => valueType || 'COUNT')
  return [...new Set([...Object.keys(UNIT_GROUPS), ...types])]
    .map((type) => ({ title: UNIT_GROUPS[type] ?? type, units: units.filter((_, at) => types[at] === type) }))
    .filter((group) => group.units.length)
}

export const REGION_LEVELS: { level: keyof PlaceNames; label: string; placeholder: string }[] = [
  { level: 'province', label: '省份', placeholder: '请选择省份' },
  { level: 'city', label: '城市', placeholder: '请先选择省份' },
  { level: 'district', label: '区 / 县', placeholder: '请先选择城市' },
  { level: 'town', label: '镇街', placeholder: '请先选择区县' },
]

/** Returns why a job cannot be edited, or undefined if it can. */
export function whyNotEditable({ status, paymentStatus }: Job, reshelf: boolean) {
  const [isOffShelf, isHeld] = [Number(status) === jobState.OFF_SHELF, Number(paymentStatus) === 1]
  // Status 0 or a missing status (NaN) is editable. An off-shelf job is editable only for
  // relisting, and only with payment status 1.
  if (!Number(status) || (reshelf && isOffShelf && isHeld)) return undefined
  return isOffShelf && !isHeld
    ? '该招工单已申请退款或已退款，不可重新上架；如需再次招工请重新发布。'
    : '该招工单已发布或已下架，不可编辑，请重新发起招工。'
}

/** A failed response: the backend's usual envelope, or the raw error body of its server. */
type Failed = Answer & { status?: number; error?: string }

/** Whether the server rejected the fields themselves. Nothing was saved then. */
export const isBadRequest = (answer?: Failed) => answer?.status === 400

/** Returns the message for a refusal that has no text of its own. */
export function publishFailure(answer?: Failed) {
  // The error text affects only the wording. A 500 that mentions Bad Request gets this message
  // too, but isBadRequest stays false for it.
  if (isBadRequest(answer) || /bad request/i.test(answer?.error ?? ''))
    return '提交信息校验未通过，请检查日期、用工时段和用工地点后重试'
  return answer?.status ? `发布失败（HTTP ${answer.status}）` : '发布失败，请稍后重试'
}
