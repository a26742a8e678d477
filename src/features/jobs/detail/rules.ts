/*
 * Decides from a `Viewer` what the page of a job offers and tells: the footer buttons, the text
 * and effect of the `guide` button, the lists of facts and the wording about refunds. The
 * functions keep no state, so they can run again whenever a part of the viewer becomes known. The
 * employer's buttons are settled first, then applying, then an existing application; `guide`
 * covers the remaining cases and explains why the viewer cannot apply yet.
 */
import type { Job, JobApplication, JobDetail, JobRole } from '@/api/workcore/records'
import type { Tone } from '@/components/controls/types'
import { sameId } from '@/utils/ids'
import { toCents } from '@/utils/money'
import type { Id } from '@/utils/types'
import {
  applicationState,
  dateTime,
  isGiven,
  isPaid,
  jobState,
  joined,
  money,
  payPerWorker,
  payTypeText,
  percent,
  placeText,
  priceText,
  settlementText,
  statusText,
  typeText,
  verifyState,
  workAmount,
  workTime,
  type Fact,
} from '../shared/texts'

/** A job and its viewer. A field is undefined while it is unknown. Guests never have `roles`. */
export interface Viewer {
  detail: JobDetail
  job: Job
  signedIn: boolean
  memberId?: Id
  ownJobs?: Job[]
  roles?: JobRole[]
  /** Whether the backend demands a new login for the roles. The viewer may still be `signedIn`. */
  needsLogin?: boolean
  /**
   * While this is false, a `myStatus` of 0 does not prove that the viewer has not applied.
   */
  applicationsKnown: boolean
  /** Status of the viewer's application (see `JobApplication`); 0 if there is none. */
  myStatus: number
}

/**
 * One of the three sources is enough. A false result may also mean that the sources are not loaded
 * yet; `knowsOwnership` tells the two apart.
 */
export const isEmployer = ({ detail, job, memberId, ownJobs }: Viewer) =>
  detail.isEmployer === true ||
  sameId(memberId, job.employerId) ||
  !!ownJobs?.some(({ jobId }) => sameId(jobId, job.jobId))

const isVerified = ({ roles }: Viewer) => !!roles?.some((role) => role.verified)
const knowsOwnership = (viewer: Viewer) => viewer.memberId !== undefined && !!viewer.ownJobs && viewer.applicationsKnown
/**
 * An earlier application rules out another one, even if it was rejected or cancelled.
 */
const mayStillApply = (viewer: Viewer) =>
  viewer.signedIn && viewer.job.status === jobState.RECRUITING && !viewer.myStatus && !isEmployer(viewer)
const isUnpaid = ({ status }: Job) => status === jobState.DRAFT || status === jobState.TO_PAY

/**
 * False while the roles are unknown, so that nobody is asked for a verification they may already
 * have.
 */
export const needsVerification = (viewer: Viewer) => mayStillApply(viewer) && !!viewer.roles && !isVerified(viewer)

/**
 * The order of the tests matters. The viewer's own rejected or cancelled application explains more
 * than the job's status. The login comes before the missing roles, because guests never get any
 * and would read the loading text for ever.
 */
function guideText(viewer: Viewer) {
  const { myStatus, roles } = viewer
  if (myStatus === applicationState.REJECTED) return '报名被拒绝'
  if (myStatus === applicationState.CANCELLED) return '已取消报名'
  if (viewer.job.status !== jobState.RECRUITING) return '暂不可报名'
  if (!viewer.signedIn || viewer.needsLogin) return '登录后报名'
  if (!roles || !knowsOwnership(viewer)) return '加载中…'
  // `ownButtons` has already offered `apply` to a verified viewer who may still apply, so whoever
  // gets here cannot.
  if (isVerified(viewer)) return '暂不可报名'
  // A role under review outranks a rejected one, here and in `guideStep`.
  if (roles.some((role) => role.verifyStatus === verifyState.UNDER_REVIEW)) return '认证审核中'
  return roles.some((role) => role.verifyStatus === verifyState.REJECTED) ? '认证被驳回 · 重新提交' : '报名'
}

/**
 * Tells what a tap on the `guide` button does. Its tests follow the order of `guideText`; change
 * both together, or the button will do something other than its text says.
 */
export function guideStep(viewer: Viewer): { say?: string; next?: 'login' | 'reload' | 'gate'; verify?: number } {
  const { myStatus, roles } = viewer
  if (myStatus === applicationState.REJECTED) return { say: '顾户已拒绝本次报名，可继续找其他活' }
  if (myStatus === applicationState.CANCELLED) return { say: '本次报名已取消，不能重复报名同一招工单' }
  if (viewer.job.status !== jobState.RECRUITING) return { say: statusText(viewer.job) }
  if (!viewer.signedIn || viewer.needsLogin) return { next: 'login' }
  if (!roles) return { say: '正在获取认证状态，请稍候', next: 'reload' }
  if (roles.some((role) => role.verifyStatus === verifyState.UNDER_REVIEW)) return { say: '认证审核中，通过后即可报名' }
  const rejected = roles.find((role) => role.verifyStatus === verifyState.REJECTED)
  if (rejected) return { verify: rejected.roleType }
  // A verified viewer can get here while `knowsOwnership` is still false. Loading again may fetch
  // what `apply` is waiting for.
  return isVerified(viewer) ? { say: '认证已通过，正在刷新招工单状态', next: 'reload' } : { next: 'gate' }
}

export type Action =
  'share' | 'pay' | 'onShelf' | 'refund' | 'offShelf' | 'applicants' | 'apply' | 'cancel' | 'order' | 'guide'
export type FootButton = [action: Action, text: string, kind?: 'outline' | 'plain']

function ownButtons(viewer: Viewer): FootButton[] {
  const { job, myStatus } = viewer
  // A guest gets this button too, because it is unknown whether the job is theirs. Someone signed
  // in who is not the employer falls through to the later cases.
  if (isUnpaid(job) && (isEmployer(viewer) || !viewer.signedIn)) return [['pay', job.status ? '立即支付' : '待发布']]
  if (isEmployer(viewer)) {
    const applicants = `查看报名（${job.appliedCount ?? 0}）`
    // Without a payment there is nothing to refund, so an unpaid job off the shelf shows just its
    // applicants.
    if (job.status === jobState.OFF_SHELF && isPaid(job))
      return [
        ['onShelf', '重新上架'],
        ['refund', '申请退款', 'outline'],
        ['applicants', applicants, 'plain'],
      ]
    return job.status === jobState.RECRUITING || job.status === jobState.FULL
      ? [
          ['offShelf', '下架', 'outline'],
          ['applicants', applicants],
        ]
      : [['applicants', applicants]]
  }
  // Waits for `knowsOwnership`, or employers could be invited to apply to their own job while
  // their list is loading. After that, either the backend's `canApply` or a verified role is
  // enough.
  if (mayStillApply(viewer) && knowsOwnership(viewer) && (viewer.detail.canApply === true || isVerified(viewer)))
    return [['apply', '确认报名']]
  if (myStatus === applicationState.WAITING) return [['cancel', '取消报名', 'outline']]
  if (myStatus === applicationState.HIRED) return [['order', '查看订单']]
  return [['guide', guideText(viewer), myStatus ? 'plain' : undefined]]
}

export function footer(viewer: Viewer): FootButton[] {
  // Sharing is left out where another step is due: paying, managing one's own job, following an
  // application or getting verified.
  const shares = !isUnpaid(viewer.job) && !isEmployer(viewer) && !viewer.myStatus && !needsVerification(viewer)
  return shares ? [['share', '分享给工友', 'plain'], ...ownButtons(viewer)] : ownButtons(viewer)
}

interface Applied {
  title: string
  side: string
  tone: Tone
  value: string
  valueTone?: Tone
  note?: string
  timeLabel?: string
}

/**
 * Keyed by `myStatus`. There is no entry for 0, so a viewer without an application gets undefined.
 * Entry 1 has no `timeLabel`, because the employer has not decided yet, and `applicationFacts`
 * then omits the row with the time.
 */
export const APPLIED: Record<number, Applied | undefined> = {
  1: { title: '已报名 · 待顾户确认', side: '待顾户确认', tone: 'blue', value: '待顾户确认', valueTone: 'orange' },
  2: {
    title: '顾户已拒绝',
    side: '未成交',
    tone: 'red',
    value: '顾户已拒绝',
    note: '顾户已拒绝本次报名，可继续找别的活',
    timeLabel: '拒绝时间',
  },
  3: {
    title: '顾户已录用',
    side: '已生成订单',
    tone: 'green',
    value: '顾户已录用',
    valueTone: 'green',
    note: '顾户已录用，订单已生成，等待开工',
    timeLabel: '录用时间',
  },
  4: {
    title: '已取消报名',
    side: '未成交',
    tone: 'grey',
    value: '已取消',
    note: '本次报名已取消，可以继续找别的活',
    timeLabel: '取消时间',
  },
}

export function applicationFacts({ job, myStatus }: Viewer, row?: JobApplication): Fact[] {
  const look = APPLIED[myStatus]
  return [
    ['报名时间', dateTime(row?.applyTime)],
    [
      '可到岗',
      job.workStartDate &&
        joined([dateTime(job.workStartDate, true), job.shiftStart && `${job.shiftStart}:00`, '前'], ' '),
    ],
    ['报名状态', look?.value, look?.valueTone],
    look?.timeLabel && [look.timeLabel, dateTime(row?.handleTime)],
  ]
}

/**
 * The status is the index, so '2' gives 退款中. A missing status becomes NaN, finds no entry and
 * reads as unpaid.
 */
const payStatusText = (job: Job) => ['未支付', '已支付', '退款中', '已退款'][Number(job.paymentStatus)] ?? '未支付'

export function jobFacts(viewer: Viewer): Fact[] {
  const { job } = viewer
  const due = Number(job.paymentStatus) === 0 ? 'red' : undefined
  return [
    ['招工单号', job.jobNo],
    ['用工形式', typeText(job)],
    ['工种', job.jobName || typeText(job)],
    ['用工人数', `${job.headcount || 1} 人`],
    ['计价单位', job.priceUnit],
    ['用工量', workAmount(job, { hours: true })],
    ['工价', priceText(job), 'red'],
    ['工费预估', money(isEmployer(viewer) ? job.laborAmount : payPerWorker(job))],
    ['用工日期', `${dateTime(job.workStartDate, true)} ~ ${dateTime(job.workEndDate, true)}`],
    ['用工时段', workTime(job, { breakSeparator: ' · ' })],
    ['省市区县镇', placeText(job)],
    ['详细地址', job.address || '地址待完善'],
    ['结算方式', settlementText(job)],
    ['支付类型', payTypeText(job)],
    ['平台服务费', `顾户承担 ${percent(job.serviceRate, { whole: true })}`],
    ['急招', job.urgent === 1 ? '是' : '否'],
    job.createTime && ['创建时间', dateTime(job.createTime)],
    isUnpaid(job) && isGiven(job.paymentStatus) && ['支付状态', payStatusText(job), due],
    isUnpaid(job) && job.payDeadline && ['支付截止', dateTime(job.payDeadline), due],
    ['发布时间', job.publishTime ? dateTime(job.publishTime) : '未发布'],
    ['已录用', `${job.hiredCount ?? 0}/${job.headcount ?? 0} 人`],
    job.offShelfTime && ['下架时间', dateTime(job.offShelfTime)],
    job.offShelfReason && ['下架原因', job.offShelfReason],
  ]
}

export const feeFacts = (job: Job): Fact[] => [isUnpaid(job) && ['顾户实付', money(job.actualPayAmount), 'total']]

export const offShelfNotice = (job: Job) =>
  isPaid(job)
    ? '该招工单已下架，托管费用仍保留在平台：可修改开工日期后重新上架，也可申请退款（已确认录用的费用不退，退款后招工单关闭且不能再上架）。'
    : `该招工单已下架，当前支付状态为「${payStatusText(job)}」，无需再次操作。`

/**
 * Estimates the refund for the places not yet filled, rounding in whole cents. With 100.00 held
 * for 3 places and 1 hired, 10000 × 2 / 3 rounds to 6667, which is 66.67. If all places are
 * filled, or `headcount` is missing, the estimate is 0 and nothing is divided by zero.
 */
export function refundQuestion(job: Job) {
  const [places, hired] = [Number(job.headcount) || 0, Number(job.hiredCount) || 0]
  const held = toCents(job.payableAmount ?? job.actualPayAmount)
  const estimate = hired < places ? Math.round((held * (places - hired)) / places) / 100 : 0
  return `按剩余用工量估算可退 ${money(estimate)}（共 ${places} 人，已录用 ${hired} 人，已确认录用的费用不退）。提交后招工单将关闭，且不能再重新上架。`
}
