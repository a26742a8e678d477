/*
 * Holds the rules by which the jobs zone sorts jobs and picks labels, colours and icons for roles
 * and notices. The functions depend only on their arguments and the tables here, so they can be
 * called in any order. `isUnauthorized` stands apart: it tells from an answer whether the backend
 * demands a login.
 */
import type { Job, JobNotification, JobRole } from '@/api/workcore/records'
import type { Tone } from '@/components/controls/types'
import type { Answer } from '@/utils/request'
import { dateTime, verifyState } from '../shared/texts'

/**
 * The empty text puts undated jobs last, as newer dates come first.
 */
const publishedAt = (job: Job) => job.createTime || job.publishTime || ''
/**
 * Jobs without a distance come last. The number is finite because subtracting two infinities would
 * give NaN and upset the sorting.
 */
const distanceOf = (job: Job) => Number(job.distanceKm) || Number.MAX_SAFE_INTEGER

/** Returns the jobs of a type (0: all types), sorted by distance or by date. */
export const visibleJobs = (jobs: Job[], workType: number, byDistance: boolean) =>
  jobs
    .filter((job) => !workType || job.workType === workType)
    .sort((a, b) => (byDistance ? distanceOf(a) - distanceOf(b) : publishedAt(b).localeCompare(publishedAt(a))))

/**
 * The first verified role gives the label. Without one, a member is shown as unverified and a
 * visitor as a guest, even if `roles` isn't empty.
 */
export function identityOf(signedIn: boolean, roles: JobRole[]): { label: string; tone: Tone } {
  const role = signedIn && roles.find(({ verified }) => verified)
  if (!role) return { label: signedIn ? '未认证' : '游客', tone: 'grey' }
  return { label: role.roleName || '已认证', tone: role.roleType === 1 ? 'red' : 'blue' }
}

interface Sign {
  icon: string
  tone: Tone
}

export const ROLE_SIGNS: Record<number, Sign> = {
  0: { icon: 'user-o', tone: 'grey' },
  1: { icon: 'shield-o', tone: 'red' },
  2: { icon: 'description-o', tone: 'orange' },
  3: { icon: 'hotel-o', tone: 'blue' },
}
/**
 * Has no entry for other role types, hence the fallbacks in `roleRow`.
 */
const MATERIALS: Record<number, string> = { 1: '实名 + 健康证 + 银行卡', 2: '身份证 + 银行卡', 3: '营业执照 + 对公户' }

/**
 * `verified` is checked first and wins over any `verifyStatus`. A status that is neither under
 * review nor rejected ends up as not opened.
 */
export function roleRow(role: JobRole): { badge: string; tone: Tone; line: string; button: string } {
  const materials = MATERIALS[role.roleType]
  if (role.verified) return { badge: '可切换', tone: 'green', line: `已认证 · ${materials ?? ''}`, button: '切换' }
  if (role.verifyStatus === verifyState.UNDER_REVIEW) {
    // Cuts off the year and the seconds: `2024-06-15 09:30:00` would become `06-15 09:30`.
    const since = role.submitTime ? `已提交 ${dateTime(role.submitTime).slice(5, 16)}` : '请耐心等待结果'
    return { badge: '待审核', tone: 'orange', line: `审核中 · ${since}`, button: '查看进度' }
  }
  if (role.verifyStatus === verifyState.REJECTED)
    return {
      badge: '已驳回',
      tone: 'red',
      line: role.rejectReason || '审核未通过 · 请修改材料后重新提交',
      button: '重新提交',
    }
  return { badge: '未开通', tone: 'grey', line: `未认证 · 需${materials ?? '先完成认证'}`, button: '去认证' }
}

/**
 * `state` counts only if `code` is missing or 0. The message is checked as well, so a refusal is
 * also found by its wording. A missing answer gives false.
 */
export const isUnauthorized = (answer?: Answer) =>
  [266, 401].includes(Number(answer?.code || answer?.state)) ||
  /未授权|请登录|登录已过期|登录失效/.test(answer?.msg ?? '')

const CHECK: Sign = { icon: 'passed', tone: 'green' }
const WARN: Sign = { icon: 'warning-o', tone: 'blue' }
const MAIL: Sign = { icon: 'envelop-o', tone: 'red' }
/**
 * The first match wins, so the exact codes have to stay above the last pattern: `WC_ORDER_SETTLED`
 * would also match its `ORDER_` prefix.
 */
const EVENT_SIGNS: [RegExp, Sign][] = [
  [/^WC_(ORDER_SETTLED|ORDER_REFUNDED|APPLICATION_HIRED)$/, CHECK],
  [/^WC_ORDER_WAIT_SETTLE$/, { icon: 'clock-o', tone: 'orange' }],
  [/^WC_APPLICATION_(PENDING|CANCELLED)$/, MAIL],
  [/^WC_(VERIFY_RESULT$|APPLICATION_REJECTED$|ORDER_|JOB_)/, WARN],
]

export function noticeSign({ eventCode, title, bizType }: JobNotification) {
  if (eventCode === 'WC_VERIFY_RESULT' && title?.includes('通过')) return CHECK
  const byEvent = EVENT_SIGNS.find(([codes]) => codes.test(eventCode ?? ''))?.[1]
  // Codes that the table doesn't know are judged by `bizType`, and the envelope is left for the
  // rest.
  return byEvent ?? (bizType === 'settlement' ? CHECK : bizType === 'order' ? WARN : MAIL)
}
