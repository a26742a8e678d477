/*
 * Chooses the rows of the security menu from the member's record and holds small shared rules for
 * masking numbers and comparing amounts. Flags in the record decide whether a row sets something
 * for the first time or changes it.
 */
import type { Address } from '@/platform/page'
import type { MemberRecord } from '@/store'
import type { Amount } from '@/utils/types'

export const NO_MOBILE = '请先进行手机号绑定'

/**
 * Hides the fourth to seventh characters, so eleven digits keep the first three and the last four.
 * A missing number gives an empty string.
 */
export const maskedMobile = (mobile?: string) => (mobile ? `${mobile.slice(0, 3)}****${mobile.slice(7)}` : '')

interface Entry {
  label: string
  value?: string
  to: Address
}

/** Returns the groups of menu rows that need a bound mobile number. */
export function menuOf(member: Partial<MemberRecord>): Entry[][] {
  const contacts: Entry[] = [
    { label: '修改手机号', value: maskedMobile(member.memberMobile), to: '/expackage/account/changeMobile' },
    member.hasMemberEmail
      ? { label: '修改电子邮箱', value: member.memberEmail, to: '/expackage/account/changeEmail' }
      : { label: '绑定电子邮箱', value: member.memberEmail, to: '/expackage/account/bindEmail' },
    member.hasLoginPassword
      ? { label: '修改登录密码', to: '/expackage/account/changePwd?source=change_login' }
      : { label: '设置登录密码', to: '/expackage/account/managePwd?source=set_login' },
  ]
  // Without a payment password, the only row is the one that sets it.
  const paying: Entry[] = member.hasPayPassword
    ? [
        { label: '免密支付', to: '/expackage/account/freePay' },
        { label: '修改支付密码', to: '/expackage/account/changePwd?source=change_pay' },
        { label: '重置支付密码', to: '/expackage/account/managePwd?source=reset_pay' },
      ]
    : [{ label: '设置支付密码', to: '/expackage/account/managePwd?source=set_pay' }]
  return [contacts, paying]
}

/**
 * Amounts are compared as numbers, so "20" beats "5". The leading 0 makes an empty list give 0
 * instead of -Infinity.
 */
export const largestAmount = (limits: { amount: Amount }[]) =>
  Math.max(0, ...limits.map(({ amount }) => Number(amount)))
