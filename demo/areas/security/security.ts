/*
 * Handles the security settings of an account: verifying and replacing its mobile or e-mail
 * address, changing passwords and closing the account. Replacing a contact takes two steps.
 * `prove` records which contact was verified with a code, and `rebind` requires that record and
 * then clears it.
 */
import { refuse, say, type Call } from '../../core'
import type { Member } from '../account/records'
import { checkSmsCode } from '../login/signIn'

const EMAIL_CODE = '2468'
export const FREE_PAY_LIMITS = [50, 100, 200].map((amount, at) => ({ id: at + 1, amount }))

type Contact = NonNullable<Member['proven']>

const contacts = {
  memberMobile: { name: '手机号', form: /^1[3-9]\d{9}$/, checkCode: checkSmsCode },
  memberEmail: {
    name: '邮箱',
    form: /^[^@\s]+@[^@\s]+$/,
    checkCode: (code: unknown) => code === EMAIL_CODE || refuse(255, '验证码不正确，请重新输入'),
  },
}

/** Checks the code sent to the account's mobile or e-mail address, and returns the member. */
export function holderOf({ member }: Call, contact: Contact, address: string, code: string) {
  const own = member()
  // The empty address is refused separately, because it would equal the field of an account whose
  // contact is blank.
  if (!address || address !== own[contact]) refuse(255, `${contacts[contact].name}与当前账号不符`)
  contacts[contact].checkCode(code)
  return own
}

export function prove(call: Call, contact: Contact, address: string, code: string) {
  // Set after the code has been accepted, as `holderOf` refuses otherwise. There is one field for
  // both contacts, so proving the e-mail address replaces a proof of the mobile.
  holderOf(call, contact, address, code).proven = contact
  return say('验证成功')
}

/** Refuses to replace a mobile or e-mail address that has not been verified first. */
export function checkProven(own: Member, contact: Contact, state: number) {
  // An account that has no such contact yet passes, since there is nothing to verify.
  if (own[contact] && own.proven !== contact) refuse(state, `请先验证原${contacts[contact].name}`)
}

export function rebind({ world, member, data }: Call, contact: Contact, code: string) {
  const own = member()
  // A missing field turns into the text "undefined", which matches neither form and is refused
  // below.
  const address = String(data[contact])
  const { name, form, checkCode } = contacts[contact]
  checkProven(own, contact, 255)
  if (!form.test(address)) refuse(255, `请输入正确的${name}!`)
  checkCode(code)
  const holder = world.members.find((one) => one[contact] === address)
  if (holder === own) refuse(255, `新${name}不能与原${name}相同`)
  // State 267 asks for consent. The same request with `isUnbound` 1 then takes the contact away
  // from the other account.
  if (holder && Number(data.isUnbound) !== 1) refuse(267, `该${name}已绑定其他账号，是否解除原绑定并绑定到当前账号？`)
  if (holder) holder[contact] = ''
  // Decided before the assignment, which would make every binding look like a change.
  const done = own[contact] ? '修改成功' : '绑定成功'
  // Clearing `proven` makes a proof good for one replacement.
  Object.assign(own, { [contact]: address, proven: undefined })
  return say(done)
}

export function changePassword(own: Member, which: 'password' | 'payPwd', old: string, next: string) {
  // An account without this password is refused too, even if `old` is empty.
  if (!own[which] || own[which] !== old) refuse(255, '旧密码不正确')
  own[which] = next
  return say('修改成功')
}

const UNDER_WAY = [10, 20, 30, 60]

/** Closes an account, so that logging in is impossible. The record stays: orders and reviews refer to it. */
export function removeAccount({ world, member }: Call) {
  const own = member()
  // Checked before anything is erased, so a refusal leaves the account as it was.
  if (world.orders.some((order) => order.memberId === own.memberId && UNDER_WAY.includes(order.orderState)))
    refuse(255, '您还有进行中的订单，暂不能注销账号')
  Object.assign(own, { tokens: [], memberMobile: '', memberEmail: '', password: '', payPwd: '', openid: '' })
  return say('注销成功')
}
