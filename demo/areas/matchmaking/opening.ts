/*
 * Opens matchmaking accounts for mall members in two ways. `register` fills one from a form and
 * sets `inheritPending` if the mall has data to offer; `activate` then copies the chosen data and
 * clears the flag, or opens the account itself if there is none. Both look for an account of the
 * member first, and both create one through `open`, which stores it in `world.lyAccounts` and
 * writes a welcome message.
 */
import type { Adoption, CarriedField, Registration } from '@/api/zozorazor/records'
import { refuse } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { OWNER } from '../account/seed'
import { regionName } from '../address/regions'
import { accountOf, newAccount } from './accounts'
import { writeMessage } from './messages'
import { maskedNumber, withCheckDigit } from './profile'
import type { LyAccount } from './records'

/** ID numbers of the members whom the mall has verified. */
export const ID_NUMBERS: Record<number, string> = { [OWNER]: withCheckDigit('33112419860915002') }

/** Returns the mall's data that a new matchmaking account can copy. Empty if the mall does not know the real name. */
export function carriedFields({ profile, memberId, home, gender, ...member }: Member): CarriedField[] {
  if (!profile.memberTrueName) return []
  // An empty value is still listed, but with `selectable` false and `adoptFlag` 2. `more` is
  // spread last and so overrides both: the mobile number cannot be selected even if it is known,
  // and the job starts with `adoptFlag` 2.
  const field = (fieldCode: string, fieldName: string, sourceValue = '', more = {}) => ({
    fieldCode,
    fieldName,
    sourceValue,
    selectable: !!sourceValue,
    adoptFlag: sourceValue ? 1 : 2,
    ...more,
  })
  return [
    field('realname', '真实姓名', profile.memberTrueName, { sensitiveFlag: 1 }),
    field('idcard', '身份证号', maskedNumber(ID_NUMBERS[memberId]), { sensitiveFlag: 1 }),
    field('mobile', '手机号', member.memberMobile, { sensitiveFlag: 1, selectable: false }),
    field('nickname', '昵称', member.memberNickName),
    field('gender', '性别', ['', '男', '女'][gender]),
    field('region', '所在地区', home && regionName(home.districtCode)),
    field('job', '职业', profile.unitPosition, { adoptFlag: 2 }),
    field('education', '学历'),
  ]
}

function open(world: World, member: Member) {
  const account = newAccount(member)
  world.lyAccounts.push(account)
  const content = '完善资料并通过审核后，每周都会为你推荐合适的人选。'
  writeMessage(world, member.memberId, {
    category: 'system',
    title: '欢迎来到vu',
    content,
    actionPath: '/ly/inherit/todo',
  })
  return account
}

export function register(world: World, member: Member, form: Registration) {
  const known = accountOf(world, member.memberId)
  if (known) return known
  // The member has no account at this point, so a match belongs to someone else. The check comes
  // before `open`, so a refusal leaves neither an account nor a message behind.
  if (world.lyAccounts.some(({ mobile }) => mobile === form.mobile)) refuse(255, '该手机号已开通vu账号')
  // This changes the object that is already in `world.lyAccounts`. The age counts calendar years
  // only: a birth year of 1990 gives 40 throughout 2030.
  return Object.assign(open(world, member), {
    mobile: form.mobile,
    nickname: form.nickname,
    regionName: form.regionCode,
    inheritPending: carriedFields(member).length > 0,
    profile: { gender: form.gender, age: new Date().getFullYear() - form.birthYear },
  })
}

/**
 * `||=` keeps what the account already has, such as the gender from the form, while nickname and
 * region are overwritten. A code without an entry here is skipped by `activate`.
 */
const ADOPT: Record<string, (account: LyAccount, member: Member) => unknown> = {
  realname: ({ profile }, member) => (profile.realNameMask ||= member.profile.memberTrueName),
  idcard: ({ profile }, { memberId }) => (profile.idcardNo ||= ID_NUMBERS[memberId]),
  gender: ({ profile }, { gender }) => (profile.gender ||= gender),
  job: ({ profile }, member) => (profile.job ||= member.profile.unitPosition),
  nickname: (account, { memberNickName }) => (account.nickname = memberNickName),
  region: (account, { home }) =>
    (account.regionName = regionName(home?.districtCode ?? '') + regionName(home?.townCode ?? '')),
}

/** Opens an account with the chosen data of the mall. A repeat changes nothing. */
export function activate(world: World, member: Member, choices: Adoption[]) {
  const known = accountOf(world, member.memberId)
  if (known && !known.inheritPending) return known
  const account = known ?? open(world, member)
  const chosen = choices.filter(({ adoptFlag }) => adoptFlag === 1).map(({ fieldCode }) => fieldCode)
  // Walks through the offer, not the request, so a sent code that is not offered as selectable has
  // no effect, and a code sent twice counts once.
  const adopted = carriedFields(member).flatMap(({ fieldCode, selectable }) =>
    selectable && chosen.includes(fieldCode) ? [fieldCode] : [],
  )
  for (const fieldCode of adopted) ADOPT[fieldCode]?.(account, member)
  // The mall has already verified the real name and the ID number.
  if (adopted.includes('realname') && adopted.includes('idcard')) account.verified = true
  // Cleared even if nothing was chosen, so declining all the data is final too.
  account.inheritPending = false
  return account
}
