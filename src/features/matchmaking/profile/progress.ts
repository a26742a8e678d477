/*
 * Turns the backend's progress record into everything the progress page shows. It first reduces
 * the record to a few facts, such as returned, unverified and missing fields, and then picks each
 * text from an ordered rule list with `first`. The position of a rule is its priority, so moving a
 * line changes what members see when several facts hold at once.
 */
import type { LyProgress } from '@/api/zozorazor/records'
import type { Tone } from '@/components/controls/types'
import type { RoutePath } from '@/platform/page'
import { profileState } from '../shared/texts'

const BASIC = '/ly/profile/basic'

/** Returns the outcome of the first rule that holds. */
const first = <Outcome>(rules: [holds: boolean, outcome: Outcome][], otherwise: Outcome) =>
  rules.find(([holds]) => holds)?.[1] ?? otherwise

/** Returns the texts of the progress page. Title, next step and button check the same facts in different orders. */
export function readProgress(progress: LyProgress) {
  const missing = progress.todoList ?? []
  // A missing status becomes NaN, which equals no state, so the texts fall through to the later
  // rules or the default.
  const state = Number(progress.profileStatus)
  // `supplementRequired` outranks the state: state 3 with the flag set reads as returned, not as
  // rejected.
  const returned = Number(progress.supplementRequired) === 1 || state === profileState.RETURNED
  // Real-name verification counts as on unless the backend says `false`. When it is off, nobody is
  // unverified and its cell is green.
  const realnameOn = progress.realnameEnabled !== false
  const unverified = realnameOn && Number(progress.verifyStatus) !== 1
  // Without a total, or with 0, eight required fields are assumed. If 3 of them are missing,
  // `filled` is 8 - 3 = 5, and it never drops below 0.
  const total = Number(progress.requiredTotal) || 8
  const { supplementReason } = progress
  // A reason of spaces becomes '', which selects the general sentence instead of one that ends in
  // a bare colon.
  const rejectReason = progress.rejectReason?.trim()
  const cell = (label: string, value: string, done: boolean) => ({
    label,
    value,
    tone: (done ? 'green' : 'orange') as Tone,
  })

  // Title and next step can differ on purpose: for an unverified member in audit the title reports
  // the audit, but next step and button ask for verification, as that rule stands before the audit
  // rule there.
  return {
    missing,
    returned,
    total,
    filled: Math.max(0, total - (Number(progress.requiredMissing) || 0)),
    percent: Number(progress.completeness) || 0,
    cells: [
      cell('基础资料', missing.length ? '待补全' : '已完成', !missing.length),
      cell('实名认证', !realnameOn ? '未启用' : unverified ? '未认证' : '已认证', !unverified),
      cell('资料审核', returned ? '退回补件' : progress.profileStatusDesc || '未提交', state === profileState.APPROVED),
    ],
    title: first(
      [
        [returned, '资料被退回待补件'],
        [state === profileState.IN_AUDIT, '资料已提交，等待审核'],
        [state === profileState.REJECTED, '资料审核未通过'],
      ],
      '基础资料已完成',
    ),
    tone: first<Tone>(
      [
        [returned, 'orange'],
        [state === profileState.REJECTED, 'red'],
      ],
      'green',
    ),
    nextStep: first(
      [
        [returned && !!supplementReason, `资料被退回，请按以下要求补件后重新提交：${supplementReason}`],
        [returned, '资料被退回，请修改后重新提交。'],
        [unverified, '完成实名认证后可提交资料审核。'],
        [state === profileState.IN_AUDIT, '资料正在审核中，请耐心等待。'],
        [state === profileState.APPROVED, '已满足进入本周优选的条件。'],
        [state === profileState.REJECTED && !!rejectReason, `资料已驳回，请按以下原因修改后重新提交：${rejectReason}`],
        [state === profileState.REJECTED, '资料已驳回，请修改后重新提交。'],
      ],
      '可前往基础资料页提交审核。',
    ),
    action: first<{ label: string; to?: RoutePath; replaces?: boolean }>(
      [
        [missing.length > 0, { label: '去补全基础资料', to: BASIC }],
        [returned, { label: '去补件并重新提交', to: BASIC }],
        [unverified, { label: '去实名认证', to: '/ly/verify/index' }],
        [state === profileState.IN_AUDIT, { label: '资料审核中' }],
        [state === profileState.APPROVED, { label: '进入本周优选', to: '/ly/weekly/index', replaces: true }],
        [state === profileState.REJECTED, { label: '重新提交资料审核', to: BASIC }],
      ],
      { label: '提交资料审核', to: BASIC },
    ),
  }
}
