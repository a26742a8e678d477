import { post } from '@/api/call'

export const memberPasswordResetLoginPwd = post('v3/member/front/memberPassword/resetLoginPwd')<{
  memberMobile: string
  verifyCode: string
  loginPwd: string
}>

export interface SmsProof {
  memberMobile: string
  verifyCode: string
}

export const memberPasswordAddLoginPwd = post('v3/member/front/memberPassword/addLoginPwd')<
  SmsProof & { loginPwd: string }
>

/** Sets the pay password, also when the member has forgotten the old one. */
export const memberPasswordAddPayPwd = post('v3/member/front/memberPassword/addPayPwd')<SmsProof & { payPwd: string }>

export const memberPasswordEditLoginPwd = post('v3/member/front/memberPassword/editLoginPwd')<{
  oldLoginPwd: string
  loginPwd: string
}>

export const memberPasswordEditPayPwd = post('v3/member/front/memberPassword/editPayPwd')<{
  oldPayPwd: string
  payPwd: string
}>

/** State 267: another account uses this mobile or email. Sending `isUnbound` 1 takes it over. */
interface Rebinding {
  /** The access token. */
  key?: string
  isUnbound?: 1
}

export const memberPasswordEditMobile = post('v3/member/front/memberPassword/editMobile')<
  Rebinding & { memberMobile: string; smsCode: string }
>

export const memberPasswordVerifyOldEmail = post('v3/member/front/memberPassword/verifyOldEmail')<{
  key?: string
  emailCode: string
  memberEmail: string
}>

export const memberPasswordEditEmail = post('v3/member/front/memberPassword/editEmail')<
  Rebinding & { memberEmail: string; emailCode: string }
>
