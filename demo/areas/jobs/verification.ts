/*
 * Keeps the verifications of members, at most one row per member and role. A row is saved with
 * status 0, submitted (1), then approved (2) or rejected (3) by `audit`, or withdrawn (4) by the
 * member. Saving is possible again after a rejection or withdrawal, but not while a row is
 * submitted or approved. Other modules ask `verified` and `nameOf`, which count approved rows
 * alone.
 */
import type { JobRole, VerifyBody } from '@/api/workcore/records'
import { MINUTE, refuse, timeText } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import { DICTIONARIES, notify, wrongState } from './common'
import type { Verification } from './records'

/**
 * The position plus one is the role type, so the order must not change. `needs` lists the keys
 * that a submission must fill, either in the body or in its `materialJson`.
 */
const ROLES = [
  {
    name: '员工',
    needs: 'realName idCardNo mobile age gender jobCodes serviceRange photo idCardFront idCardBack healthCert',
  },
  {
    name: '个人顾户',
    needs: 'realName idCardNo mobile district address settleBankCard idCardFront idCardBack bankCard handheldId',
  },
  {
    name: '企业顾户',
    needs: 'enterpriseName creditCode legalPerson district bankAccount license legalId publicAccount accountLicense',
  },
]

export const verificationOf = (world: World, memberId: number, roleType: number) =>
  world.wcVerifications.find((one) => one.memberId === memberId && one.roleType === roleType)

/**
 * The order of the role types is a preference: with 3, 2 an approved enterprise wins over an
 * approved personal employer. Returns undefined if none is approved.
 */
export function verified(world: World, memberId: number, ...roleTypes: number[]) {
  return roleTypes.map((roleType) => verificationOf(world, memberId, roleType)).find((one) => one?.status === 2)
}

export const rolesOf = (world: World, memberId: number): JobRole[] =>
  ROLES.map(({ name }, at) => {
    // A role without a row reports status 0, the same as a saved draft.
    const { status = 0, submitTime, rejectReason } = verificationOf(world, memberId, at + 1) ?? {}
    return { roleType: at + 1, roleName: name, verified: status === 2, verifyStatus: status, submitTime, rejectReason }
  })

/**
 * Falls back to the nickname while none of the given roles is approved, so a name under review
 * does not show.
 */
export function nameOf(world: World, memberId: number, ...roleTypes: number[]) {
  const own = verified(world, memberId, ...roleTypes)
  return own?.enterpriseName || own?.realName || memberOf(world, memberId).memberNickName
}

/**
 * Stores a draft, also as the first half of `submitVerification`. The row is replaced, not
 * changed: a reference taken before the save no longer belongs to the world.
 */
export function saveVerification(world: World, memberId: number, body: VerifyBody) {
  if (!ROLES[body.roleType - 1]) refuse(255, '角色类型不正确')
  const former = verificationOf(world, memberId, body.roleType)
  if (former?.status === 1 || former?.status === 2) wrongState('认证已提交，不能修改')
  // The id, status and reason of the former row survive, so a rejected member still sees the
  // reason while correcting the draft. Its submission and audit times are dropped.
  const saved: Verification = {
    ...body,
    memberId,
    verifyId: former?.verifyId ?? world.newId(),
    status: former?.status ?? 0,
    rejectReason: former?.rejectReason,
    agreementAgreed: Number(body.agreementAgreed),
  }
  world.wcVerifications = [...world.wcVerifications.filter((one) => one !== former), saved]
  return saved
}

/**
 * Checks completeness first and saves afterwards, so an incomplete submission leaves the stored
 * draft as it was.
 */
export function submitVerification(world: World, memberId: number, body: VerifyBody, at = Date.now()) {
  // The materials are laid over the body, so that one list of keys can check both. Text that is
  // not JSON throws here.
  const given = { ...body, ...JSON.parse(body.materialJson || '{}') }
  if (!body.agreementAgreed) refuse(255, '请先同意服务协议')
  // An empty text or a 0 counts as missing. An unknown role passes this line because of the `?.`,
  // and is then refused by `saveVerification`.
  if (ROLES[body.roleType - 1]?.needs.split(' ').some((key) => !given[key])) refuse(255, '认证资料不完整')
  return Object.assign(saveVerification(world, memberId, body), {
    status: 1,
    rejectReason: '',
    submitTime: timeText(at),
    withdrawDeadline: timeText(at + DICTIONARIES.verifyWithdrawMinutes * MINUTE),
  })
}

/**
 * `verifyId` has to arrive as text, because the stored id is converted and the given one is not.
 */
export function withdrawVerification(world: World, memberId: number, verifyId: unknown) {
  const own =
    world.wcVerifications.find((one) => one.memberId === memberId && String(one.verifyId) === verifyId) ??
    refuse(210104, '认证记录不存在')
  // Compares the times as text. In the very second of the deadline it is already too late.
  if (own.status !== 1 || own.withdrawDeadline! <= timeText()) wrongState('当前不能撤回，如需修改请联系平台客服')
  own.status = 4
}

/** Decides on a verification. It is rejected if there is a reason. */
export function audit(world: World, one: Verification, rejectReason: string, at = Date.now()) {
  // Changes the row in place, so `one` must be the row that is currently in the world, as
  // `submitVerification` returns it.
  Object.assign(one, {
    status: rejectReason ? 3 : 2,
    rejectReason,
    auditBy: '平台审核员 小林',
    auditTime: timeText(at),
  })
  const { name } = ROLES[one.roleType - 1]
  const words = rejectReason
    ? [`${name}认证被驳回`, rejectReason]
    : [`${name}认证已通过`, one.roleType === 1 ? '现在可以报名接活了' : '现在可以发布用工了']
  notify(world, one.memberId, 'VERIFY_RESULT', words, `/wc/verify/index?roleType=${one.roleType}`, at)
}
