/*
 * Turns loaded job orders into what is shown of them: list cards, status texts, buttons, fact
 * cards, a countdown and error texts. It works on plain data and sends no requests. The numeric
 * `status` selects most texts, while the `actions` list of the detail decides about cancellation
 * texts and most buttons. The list card learns the viewer's side from `isEmployer`, whereas the
 * detail functions compare `currentRole` with 1, which gets the worker's wording.
 */
import type { Job, JobOrder, JobOrderDetail, OrderAction } from '@/api/workcore/records'
import type { Tone } from '@/components/controls/types'
import { serverNow } from '@/platform/serverTime'
import { Refusal } from '@/utils/request'
import {
  dateTime,
  daysFromTo,
  isGiven,
  joined,
  money,
  parsed,
  percent,
  placeText,
  priceText,
  settlementText,
  timeOf,
  WORK_TYPES,
  workTime,
  type Fact,
} from '../shared/texts'

export type Step = 'cancel' | 'complete' | 'progress' | 'review' | 'job'
/**
 * The worker's text is at index 0 and the employer's at 1, so `Number(isEmployer)` can serve as
 * the index.
 */
type BySide = [worker: string, employer: string]

interface Status {
  text: string
  tone: Tone
  note: (order: JobOrder) => string
  /**
   * Without these labels the card uses 预计实收 for the worker and 预计支出 for the employer.
   */
  amount?: BySide
  action?: { step: Step; text: BySide }
}

/** Values of a job order's `status`. */
export const jobOrderState = { BEFORE_WORK: 1, AT_WORK: 2, TO_CONFIRM: 3, TO_SETTLE: 4, COMPLETED: 5, CANCELLED: 6 }

/**
 * The keys must match the values of `jobOrderState`, since both describe the same `status` field.
 */
export const ORDER_STATUS: Record<number, Status> = {
  1: {
    text: '待上岗',
    tone: 'blue',
    note: ({ plannedStartTime: start }) => (start ? `已支付，等 ${dateTime(start)} 开工` : '已支付，等待开工'),
    action: { step: 'cancel', text: ['取消订单', '取消订单'] },
  },
  2: {
    text: '已上岗',
    tone: 'green',
    note: ({ onDutyTime }) => joined(['已上岗', onDutyTime && dateTime(onDutyTime)]),
  },
  3: {
    text: '待确认完工',
    tone: 'orange',
    note: () => '已完工',
    action: { step: 'complete', text: ['确认完工', '确认完工'] },
  },
  4: {
    text: '待结算',
    tone: 'blue',
    note: () => '双方已确认完工，待平台分账',
    amount: ['待分账', '待结算'],
    action: { step: 'progress', text: ['查看进度', '查看进度'] },
  },
  5: {
    text: '已完成',
    tone: 'green',
    note: () => '已完成',
    amount: ['已收', '已支付'],
    action: { step: 'review', text: ['评价顾户', '评价员工'] },
  },
  6: {
    text: '已取消',
    tone: 'grey',
    note: (order) => order.cancelReason || '订单已取消',
    amount: ['已退款', '已退款'],
    action: { step: 'job', text: ['重新报名', '查看招工单'] },
  },
}

export function orderCard(order: JobOrder, isEmployer: boolean) {
  // The type adds `undefined` because a `Record` claims to have an entry for each number. An
  // unknown status then shows a grey 「—」 instead of throwing.
  const status: Status | undefined = ORDER_STATUS[order.status]
  const days = joined(
    [order.workStartDate, order.workEndDate].map((day) => day && dateTime(day, true)),
    ' ~ ',
  )
  // A shift needs both ends; if one is missing, the card shows only the days.
  const shift = order.shiftStart && order.shiftEnd && `${order.shiftStart}-${order.shiftEnd}`
  const place = joined([order.village || order.town, order.address], ' ') || '地址待完善'
  // `label` and `amount` must describe the same sum. A cancelled order shows the refund to both
  // sides; otherwise the employer sees the payable amount and the worker their own share.
  return {
    title: joined([order.jobName || '用工订单', isEmployer ? order.employeeName : order.employerName]),
    status: status?.text ?? '—',
    tone: status?.tone ?? 'grey',
    price: isGiven(order.unitPrice) ? priceText(order, { short: true }) : '',
    lines: [joined([days, shift]) || '用工时间待定', joined([place, status?.note(order)])],
    label: (status?.amount ?? ['预计实收', '预计支出'])[Number(isEmployer)],
    amount: money(
      order.status === jobOrderState.CANCELLED
        ? order.refundAmount
        : isEmployer
          ? order.payableAmount
          : order.employeeAmount,
    ),
  }
}

export function startCountdown(plannedStart?: string, now = serverNow()) {
  const left = timeOf(plannedStart) - now
  // NaN fails each comparison, so without this check an unusable start time would end up as `NaN
  // 分钟` in the text.
  if (Number.isNaN(left)) return ''
  if (left <= 0) return '已到开工时间'
  // With 26 hours left this gives 1 day and 2 hours, and the minutes are not shown. With 90
  // minutes left it gives 1 hour and 30 minutes, and below one minute the text says 0 分钟.
  const [days, hours, minutes] = [left / 86_400_000, (left / 3_600_000) % 24, (left / 60_000) % 60].map(Math.floor)
  return `距开工 ${days ? `${days} 天 ${hours} 小时` : hours ? `${hours} 小时 ${minutes} 分` : `${minutes} 分钟`}`
}

/**
 * `order` and `job` are required here, so the functions below read them without a check. Whoever
 * builds this value must make sure that both exist.
 */
export type LoadedOrderDetail = JobOrderDetail & { order: JobOrder; job: Job }
/**
 * A missing list, or a value that is not an array, means that the action is not allowed.
 */
const may = (detail: LoadedOrderDetail, action: OrderAction) =>
  Array.isArray(detail.actions) && detail.actions.includes(action)

/** Returns the texts of an order's page: `count` beside the status, `tip` below it, `note` below the cards. */
export function statusWords(detail: LoadedOrderDetail): { count?: string; tip?: string; note?: string } {
  const { order, job } = detail
  const [labor, fee] = [money(order.laborAmount), money(order.serviceFee)]
  const days = daysFromTo(job.workStartDate, job.workEndDate)
  // Uses the same permission as the cancel button in `orderButtons`, so the text and the button
  // agree. Both strings are used for status 1 only.
  const [rule, note] = may(detail, 'CANCEL')
    ? [
        '允许开工前取消：距开工 24 小时以上，工费 + 服务费全额原路退回',
        `开工前 24 小时以上取消：工费 ${labor} + 服务费 ${fee} 全额原路退回；不足 24 小时按平台规则处理；到开工时间自动进入「已上岗」`,
      ]
    : [
        '本单不支持开工前取消，如需变更请联系客服',
        '到开工时间自动进入「已上岗」；已上岗后不支持直接取消，请通过客服发起变更单',
      ]
  // All entries are built on each call, whatever the status, so each expression must cope with
  // fields that are absent in other states. A cancelled order, for example, still runs
  // `startCountdown`.
  const words = {
    1: {
      count: startCountdown(order.plannedStartTime),
      tip: `已支付：工费 ${labor} + 平台服务费 ${fee} 已在平台托管；未到开工时间（${dateTime(order.plannedStartTime)}） —— ${rule}`,
      note,
    },
    2: { count: days ? `共 ${days} 天` : '', tip: '已支付到托管账户；工期届满自动流入待确认完工' },
    3: {
      count: '48h 内确认',
      tip: '用工已结束，双方确认后 7 天后自动结算，期满自动分账',
      note: '双方确认完工后才进入结算；核对有异议请先联系客服',
    },
    4: { count: '7 天后自动分账', tip: '双方已确认完工，等待平台结算打款' },
    5: { count: detail.currentRole === 1 ? '已到账' : '已分账', tip: '本次用工已完成，托管金额已按结算单分账' },
    6: {
      count: order.cancelTime && `取消于 ${dateTime(order.cancelTime, true)}`,
      tip: '订单在开工前取消，未上岗前取消无责，托管金额原路退回',
    },
  }
  // The cast hides unknown statuses from the type checker; the fallback gives them no texts.
  return words[order.status as keyof typeof words] ?? {}
}

export function orderButtons(detail: LoadedOrderDetail) {
  const { status } = detail.order
  // A worker whose order was cancelled is offered new work, and this replaces the contact button.
  const findWork = status === jobOrderState.CANCELLED && detail.currentRole === 1
  // Cancelling and reviewing depend on the permission alone. Confirming completion also needs
  // status 3, so a permission that comes with another status does not show that button.
  return {
    contact:
      may(detail, 'CONTACT_SERVICE') &&
      status !== jobOrderState.AT_WORK &&
      status !== jobOrderState.COMPLETED &&
      !findWork,
    cancel: may(detail, 'CANCEL'),
    complete: may(detail, 'CONFIRM_COMPLETE') && status === jobOrderState.TO_CONFIRM,
    review: may(detail, 'REVIEW'),
    findWork,
  }
}

/**
 * The index is the settlement's status. The empty first entry serves a settlement without a
 * status, which is read as 0.
 */
const SETTLEMENT_STATUS = ['', '待审核', '审核驳回', '打款中', '结算完成']
/**
 * A channel that is not listed here gives `undefined`, and the card then shows the payment type
 * alone.
 */
const CHANNELS: Record<string, string> = {
  WECHAT: '微信支付',
  WECHAT_PAY: '微信支付',
  WXPAY: '微信支付',
  BALANCE: '余额支付',
  WALLET: '余额支付',
  ORIGINAL: '原路退回',
}

function custodyText({ status, refundStatus, refundAmount, payableAmount }: JobOrder) {
  if (status !== jobOrderState.CANCELLED)
    return status === jobOrderState.COMPLETED ? '已分账' : `已托管 ${money(payableAmount)}`
  // Only cancelled orders get here. A refund status of 3 names the returned amount, 2 means in
  // progress, and anything else, including a missing value, reads 未托管.
  return refundStatus === 3 ? `已全额退回 ${money(refundAmount)}` : refundStatus === 2 ? '退款处理中' : '未托管'
}

/**
 * Without a time the result is a falsy value and not a pair, so the lists of facts can have gaps
 * that their reader must skip.
 */
const timeFact = (label: string, time?: string): Fact => time && [label, dateTime(time)]

export function orderCards(detail: LoadedOrderDetail) {
  const { order, job, settlement, applyTime, hireTime, payTime } = detail
  const [waiting, cancelled] = [order.status === jobOrderState.BEFORE_WORK, order.status === jobOrderState.CANCELLED]
  const unit = job.priceUnit ?? ''
  // The unit after the slash is added to the quantity: `3.00` with `元/天` becomes `3 天`. `Number`
  // drops the trailing zeros.
  const quantity = isGiven(job.quantity)
    ? joined([`${Number(job.quantity)}`, /\/(.*)/.exec(unit)?.[1].trim()], ' ')
    : '—'
  const unitPrice = isGiven(job.unitPrice) ? `${Number(job.unitPrice)}` : ''
  const rate = isGiven(job.serviceRate) ? percent(job.serviceRate) : ''
  const payType = joined([job.paymentType === 'PREPAY' ? '岗前预付' : job.paymentType || '—', rate])
  const channel = CHANNELS[detail.payChannel ?? '']
  // A cancelled order earns nothing, even if the order still carries an amount for the worker.
  const income = money(cancelled ? 0 : order.employeeAmount)

  // The order of these keys is the order of the cards, because `Object.entries` keeps it. A card
  // that is `false` is left out, so conditions are turned into real booleans with `!!` where they
  // could be a string or undefined.
  const cards: Record<string, Fact[] | false> = {
    订单信息: [
      ['用工形式', WORK_TYPES[job.workType ?? 0]],
      ['工种', job.jobName || order.jobName],
      ['计价单位', unit],
      ['用工量', quantity],
      ['工价', unitPrice && `${unitPrice} ${unit.replace('/', ' / ')}`],
      ['用工日期', (job.workStartDate || job.workEndDate) && `${job.workStartDate || '—'} ~ ${job.workEndDate || '—'}`],
      ['用工时段', workTime(job, { breakSeparator: '、' })],
      ['省市区县镇', placeText(job)],
      ['详细地址', joined([job.village, job.address], ' ')],
      ['结算方式', job.settlementMethod && settlementText(job)],
      ['支付类型', payType],
    ],
    配对与支付: !!(applyTime || hireTime || payTime || job.paymentType) && [
      timeFact('员工确认时间', applyTime),
      timeFact('顾户确认时间', hireTime),
      ['支付类型', channel ? `${payType.replace(' · ', ' ')} · ${channel}` : payType],
      timeFact('支付时间', payTime),
    ],
    结算明细: [
      ['确认用工量', cancelled ? '未开工（0 天）' : quantity],
      !waiting && ['托管状态', custodyText(order), cancelled ? undefined : 'green'],
      timeFact('员工确认完工', order.employeeCompleteTime),
      timeFact('顾户确认完工', order.employerCompleteTime),
      ['工费', money(order.laborAmount)],
      [`平台服务费 ${rate || '—'}`, money(order.serviceFee)],
      waiting ? ['员工实收', income] : ['员工实收（元）', income, 'total'],
    ],
    金额: waiting && [
      [joined(['工费', unitPrice && `${quantity} × ${unitPrice}`], ' '), money(order.laborAmount)],
      [`平台服务费 ${rate || '—'}（顾户承担）`, money(order.serviceFee)],
      ['员工实收（元）', income, 'total'],
    ],
    取消信息: cancelled && [
      ['原因', order.cancelReason || '未填写'],
      timeFact('取消时间', order.cancelTime),
      ['托管状态', custodyText(order)],
      ['我的损失', detail.currentRole === 1 ? '无（未开工，无费用）' : '无（托管资金原路退回）'],
    ],
    结算进度: !!settlement?.settlementId && [
      ['结算单号', settlement.settlementNo],
      ['状态', SETTLEMENT_STATUS[settlement.status ?? 0]],
      ['结算金额', money(settlement.employeeAmount)],
    ],
  }
  return Object.entries(cards).flatMap(([title, facts]) => (facts ? [{ title, facts }] : []))
}

/**
 * A rating of 0 is treated like a missing one. Others get one decimal, so 4 is shown as 4.0.
 */
export const peerStatistics = ({ peerRating, peerFinishedCount: count }: JobOrderDetail) =>
  joined([
    Number(peerRating) ? `评价分 ${Number(peerRating).toFixed(1)}` : '暂无评价',
    isGiven(count) && `完成 ${count} 单`,
  ])

export const INVALID_ORDER = {
  title: '订单号无效',
  text: '链接里缺少订单号或订单号格式不正确，请从「我的订单」重新进入。',
}

/**
 * Only a `Refusal` carries an answer of the backend to explain. Other failures get a general text
 * about the network or service.
 */
export function errorOf(failure: unknown) {
  if (!(failure instanceof Refusal)) return { title: '订单加载失败', text: '网络异常或服务暂不可用，请稍后重试。' }
  // Spreading an undefined answer adds nothing, so a `Refusal` without an answer also works and
  // ends in the last, general text.
  const { state, code, msg, message } = { message: '', ...failure.answer }
  // `code` is used if `state` is missing or 0. The conversion lets a code sent as a string match
  // the numbers below.
  const reason = Number(state || code)
  if (reason === 210104)
    return { title: '订单不存在或已失效', text: msg || message || '该订单可能已被删除，或链接里的订单号有误。' }
  if (reason === 210501)
    return { title: '无权查看该订单', text: '当前登录账号不是本单的顾户或员工，请切换到对应身份后重试。' }
  return { title: '订单加载失败', text: msg || message || '请稍后重试，或返回「我的订单」重新进入。' }
}

/**
 * Keeps the result between 1 and 5: 4.5 gives 5, 9 gives 5, and 0 or a missing rating gives 1.
 */
export const starsOf = (rating?: number) => Math.min(5, Math.max(1, Math.round(Number(rating)) || 1))

export function parseTags(text?: string): string[] {
  const value = parsed(text)
  // Text that `parsed` gives no value for is split at commas, so `a, b,,` becomes `a` and `b`. A
  // parsed value that is not an array gives no tags.
  const list = value === undefined ? (text ?? '').split(',') : Array.isArray(value) ? value : []
  return list.map((tag) => String(tag ?? '').trim()).filter(Boolean)
}
