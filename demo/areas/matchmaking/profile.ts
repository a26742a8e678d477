/*
 * Works out how complete a matchmaking profile is and takes it through its audit. The rows of
 * `REQUIRED` feed the missing list, the completeness score and the check before submission, so the
 * three agree. `saveProfile` moves an unlocked profile to status 1, and `judgeProfile` moves it
 * from 1 to a verdict: 2 keeps it locked, while 3, 4 and 5 open it for another submission.
 * Real-name verification is kept apart in `verified`, but blocks submission while the setting is
 * on.
 */
import type { LyProgress, MissingField, ProfileFields } from '@/api/zozorazor/records'
import { refuse } from '../../core'
import type { World } from '../../world'
import { writeMessage } from './messages'
import type { LyAccount } from './records'

type Field = keyof ProfileFields

const REQUIRED: [code: string, name: string, tips: string, fields: Field[]][] = [
  ['avatar', '头像', '上传一张清晰的正面照', ['avatar']],
  ['realname', '真实姓名', '与身份证上的姓名一致', ['realNameMask']],
  ['idcard', '身份证信息', '填写号码并上传正反面照片', ['idcardNo', 'idcardFrontUrl', 'idcardBackUrl']],
  ['gender', '性别', '', ['gender']],
  ['height', '身高', '对方可按身高设置择偶条件', ['height']],
  ['weight', '体重', '', ['weight']],
  ['education', '学历', '选择已取得的最高学历', ['education']],
  ['job', '职业', '如教师、个体经营', ['job']],
]
/**
 * `singlePromise` has no row in `REQUIRED`, so it does not count as missing; `saveProfile` checks
 * it separately. All the fields here are frozen while the profile is locked.
 */
const BASIC: Field[] = [...REQUIRED.flatMap((row) => row[3]), 'bodyType', 'singlePromise']
const OPTIONAL: Field[] = ['hobby', 'selfIntro', 'incomeRange', 'maritalStatus']
const OTHERS: Field[] = ['age', 'houseStatus', 'carStatus', 'hasChild']
const STATES = ['未提交', '审核中', '审核通过', '审核驳回', '复核驳回', '退回补件']

const isRealnameEnabled = (world: World) => world.settings.ly_realname_enabled === '1'
export const needsVerifying = (world: World, { verified }: LyAccount) => isRealnameEnabled(world) && !verified
const isLocked = ({ profileStatus }: LyAccount) => profileStatus === 1 || profileStatus === 2

/** Completes an ID number from its first 17 digits. */
export function withCheckDigit(digits: string) {
  // The weight of each digit is a power of 2 modulo 11: 2^17 gives 7 for the first digit, and 2^1
  // gives 2 for the 17th. The remainder of the sum is an index into the string, so 0 gives "1" and
  // 2 gives "X".
  const sum = [...digits].reduce((total, digit, at) => total + Number(digit) * (2 ** (17 - at) % 11), 0)
  return digits + '10X98765432'[sum % 11]
}

/**
 * A full ID number takes precedence over the stored age. Its birth date is subtracted from today
 * as an eight-digit number, and dropping the last four digits leaves full years: 20300614 -
 * 20000615 = 299999 gives 29, and one day later 300000 gives 30.
 */
export function ageOf({ idcardNo = '', age }: ProfileFields) {
  if (idcardNo.length !== 18) return age ?? undefined
  const now = new Date()
  const today = now.getFullYear() * 10_000 + (now.getMonth() + 1) * 100 + now.getDate()
  return Math.floor((today - Number(idcardNo.slice(6, 14))) / 10_000)
}

/**
 * The guard returns an empty name as it is; without it, `repeat` would get -1 and throw. A name of
 * one character stays readable.
 */
export const maskedName = (name = '') => name && name[0] + '*'.repeat(name.length - 1)
/**
 * An unknown number gives an empty string, which `carriedFields` relies on to make the field
 * unselectable.
 */
export const maskedNumber = (number = '') => number && `${number.slice(0, 4)}**********${number.slice(-4)}`

/**
 * One empty field makes the whole row missing, so an ID number without both photos still counts as
 * one missing row.
 */
const missingOf = ({ profile }: LyAccount): MissingField[] =>
  REQUIRED.filter(([, , , fields]) => fields.some((field) => !profile[field])).map(([fieldCode, fieldName, tips]) => ({
    fieldCode,
    fieldName,
    tips,
    requiredFlag: 1,
    sectionDesc: '基本资料',
  }))

/**
 * The verification item is added here and not in `missingOf`, so it does not lower the
 * completeness or raise `requiredMissing`.
 */
export function todoOf(world: World, account: LyAccount): MissingField[] {
  const verifying = { fieldCode: 'realnameVerify', fieldName: '实名认证', requiredFlag: 1, sectionDesc: '账号安全' }
  return [
    ...missingOf(account),
    ...(needsVerifying(world, account) ? [{ ...verifying, tips: '实名后才能提交审核' }] : []),
  ]
}

export function progressOf(world: World, account: LyAccount) {
  const { profile, profileStatus, reason, verified, conditions } = account
  const todoList = missingOf(account)
  // The score adds up to 100: 8 required rows × 9, 4 optional fields × 5, and 8 for any
  // conditions. With two rows missing, one optional field and no conditions it is 54 + 5 = 59.
  const optional = OPTIONAL.filter((field) => profile[field]).length
  return {
    completeness: (REQUIRED.length - todoList.length) * 9 + optional * 5 + (conditions.length ? 8 : 0),
    requiredTotal: REQUIRED.length,
    requiredMissing: todoList.length,
    todoList,
    realnameEnabled: isRealnameEnabled(world),
    verifyStatus: Number(verified),
    profileStatus,
    profileStatusDesc: STATES[profileStatus],
    supplementRequired: Number(profileStatus === 5),
    supplementReason: profileStatus === 5 ? reason : '',
    rejectReason: profileStatus === 3 || profileStatus === 4 ? reason : '',
  } satisfies LyProgress
}

/** Saves the sent fields, even if their submission for audit is refused. A repeat changes nothing. */
export function saveProfile(world: World, account: LyAccount, sent: ProfileFields & { submitAudit: number }) {
  const given = [...BASIC, ...OPTIONAL, ...OTHERS].filter((field) => sent[field] !== undefined)
  // Unchanged basic values pass, so a locked profile can still be sent back whole with new
  // optional fields.
  if (isLocked(account) && given.some((field) => BASIC.includes(field) && sent[field] !== account.profile[field]))
    refuse(255, '基础信息提交后不可修改')
  const profile = { ...account.profile, ...Object.fromEntries(given.map((field) => [field, sent[field]])) }
  // Assigned before the checks because `missingOf` reads `account.profile` and must see the new
  // values.
  account.profile = profile
  // For a locked profile the request to submit is ignored without an error, so an approved one
  // does not return to audit.
  if (sent.submitAudit === 1 && !isLocked(account)) {
    const [missing] = missingOf(account)
    if (missing) refuse(255, `请先补全基础资料：${missing.fieldName}`)
    if (profile.singlePromise !== 1) refuse(255, '请先在基本资料中勾选单身承诺')
    if (needsVerifying(world, account)) refuse(255, '请先完成实名认证')
    Object.assign(account, { profileStatus: 1, reason: '' })
  }
}

export function verify(world: World, account: LyAccount, name: string, number: string) {
  if (!isRealnameEnabled(world)) refuse(255, '实名认证功能暂未开放')
  if (!name.trim()) refuse(255, '请填写真实姓名')
  // Input of the wrong length fails as well, because the comparison is with 17 digits plus one
  // check character. A lower-case "x" at the end is accepted.
  if (withCheckDigit(number.slice(0, 17)) !== number.toUpperCase()) refuse(255, '身份证号校验未通过，请核对后重试')
  account.verified = true
  // A locked profile keeps its name and number; only `verified` changes.
  if (!isLocked(account)) Object.assign(account.profile, { realNameMask: name.trim(), idcardNo: number })
}

const VERDICTS: Record<number, [title: string, lead: string]> = {
  2: ['资料审核通过', '你的资料已通过审核，可以查看本周优选了。'],
  3: ['资料审核未通过', '驳回原因：'],
  4: ['资料复核未通过', '驳回原因：'],
  5: ['资料被退回补件', '退回原因：'],
}

export function judgeProfile(world: World, account: LyAccount, result: number, why: string, at?: number) {
  const [title, lead] = VERDICTS[result] ?? refuse(255, '审核结果只能是 2、3、4 或 5')
  // A verdict needs a profile in audit, so a second verdict on the same submission is refused and
  // writes no message.
  if (account.profileStatus !== 1) refuse(255, '该会员没有待审核的资料')
  const reason = result === 2 ? '' : why
  Object.assign(account, { profileStatus: result, reason })
  const note = { category: 'system', title, content: lead + reason, actionPath: '/ly/inherit/todo' } as const
  writeMessage(world, account.memberId, note, at)
}
