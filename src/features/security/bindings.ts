/*
 * Describes each binding page as data, so that `useBinding` can run them all with the same steps.
 * With a `proof`, the code sent to the old address is checked first; then a code goes to the new
 * address, both are saved, and `saved` supplies the fields to change in the member's record. The
 * check functions return a message to show, or undefined if the input passes.
 */
import { memberVerifyOldMobile } from '@/api/member/front/member'
import {
  memberPasswordEditEmail,
  memberPasswordEditMobile,
  memberPasswordVerifyOldEmail,
} from '@/api/member/front/memberPassword'
import { commonsSendVerifyCode } from '@/api/msg/front/commons'
import type { MemberRecord } from '@/store'
import { emailMessage, firstMessage, isBlank, mobileMessage } from '@/utils/checks'
import { accessToken, type Answer } from '@/utils/request'
import { maskedMobile, NO_MOBILE } from './rules'

export const NO_CODE = '请输入验证码'

/** Describes one of the pages that bind a mobile number or an email address to the account. */
export interface Binding {
  kind: 'mobile' | 'email'
  /** Field of the member's record that contains the bound number or email address. */
  field: 'memberMobile' | 'memberEmail'
  title: string
  placeholder: string
  /** First step of a change: the member enters a code that was sent to the old number or email address. */
  proof?: {
    title?: string
    hint(bound: string): string
    /** Message if no number or email address is bound. */
    missing: string
    send(bound: string, code: string): Promise<Answer>
  }
  /**
   * `old` asks for a code to the bound address during the identity check, `new` for one to the
   * address just entered.
   */
  askCode(verifyAddr: string, changeType: 'old' | 'new'): Promise<Answer>
  /**
   * Runs before a code is requested, when there is no code to check yet; `check` runs before
   * saving and looks at both.
   */
  checkAddress(address: string): string | undefined
  check(address: string, code: string): string | undefined
  /**
   * `isUnbound` is passed only after the member has agreed to take the address from another
   * account.
   */
  save(address: string, code: string, isUnbound?: 1): Promise<Answer>
  saved(address: string): Partial<MemberRecord>
  /**
   * Delay in milliseconds between a successful save and leaving the page.
   */
  leaveMs: number
}

/**
 * A function, unlike the email bindings, because the caller's label goes into the title; an empty
 * label becomes 手机号.
 */
export const changeMobile = (label: string): Binding => ({
  kind: 'mobile',
  field: 'memberMobile',
  title: `修改${label || '手机号'}`,
  placeholder: '请输入新手机号',
  proof: {
    hint: (bound) => `使用已绑定手机号${maskedMobile(bound)}进行身份验证`,
    missing: NO_MOBILE,
    send: (memberMobile, smsCode) => memberVerifyOldMobile({ key: accessToken(), smsCode, memberMobile }),
  },
  askCode: (verifyAddr, changeType) => commonsSendVerifyCode({ verifyType: 2, changeType, verifyAddr, type: '' }),
  checkAddress: mobileMessage,
  // Only looks for blank fields. The form of the number is checked by `checkAddress` when the code
  // is requested.
  check: (mobile, code) => firstMessage(isBlank(mobile) && '请输入手机号', isBlank(code) && NO_CODE),
  save: (memberMobile, smsCode, isUnbound) =>
    memberPasswordEditMobile({ key: accessToken(), memberMobile, smsCode, isUnbound }),
  saved: (memberMobile) => ({ memberMobile }),
  leaveMs: 2000,
})

/**
 * Has no `proof`, since there is no old address to verify: the page starts directly with the new
 * one.
 */
export const bindEmail: Binding = {
  kind: 'email',
  field: 'memberEmail',
  title: '绑定电子邮箱',
  placeholder: '请输入邮箱',
  askCode: (verifyAddr) => commonsSendVerifyCode({ verifyType: 1, verifyAddr, changeType: '' }),
  checkAddress: emailMessage,
  check: (email, code) => firstMessage(emailMessage(email), !code && '验证码不能为空'),
  save: (memberEmail, emailCode, isUnbound) => memberPasswordEditEmail({ memberEmail, emailCode, isUnbound }),
  // The menu picks between binding and changing an email by `hasMemberEmail`, so the flag must be
  // set along with the address.
  saved: (memberEmail) => ({ hasMemberEmail: 1, memberEmail }),
  leaveMs: 1500,
}

export const changeEmail: Binding = {
  kind: 'email',
  field: 'memberEmail',
  title: '修改电子邮箱',
  placeholder: '请输入新邮箱',
  proof: {
    title: '身份验证',
    hint: (bound) => `使用已绑定邮箱${bound}进行身份验证`,
    missing: '请先绑定电子邮箱',
    send: (memberEmail, emailCode) => memberPasswordVerifyOldEmail({ key: accessToken(), emailCode, memberEmail }),
  },
  askCode: (verifyAddr, changeType) => commonsSendVerifyCode({ verifyType: 1, changeType, verifyAddr }),
  checkAddress: emailMessage,
  // A missing code is reported before a wrong address, the reverse of `bindEmail`.
  check: (email, code) => firstMessage(!code && NO_CODE, emailMessage(email)),
  save: (memberEmail, emailCode, isUnbound) =>
    memberPasswordEditEmail({ key: accessToken(), memberEmail, emailCode, isUnbound }),
  saved: (memberEmail) => ({ memberEmail }),
  leaveMs: 1500,
}
