import { get } from '@/api/call'

/** `grant_type` and the fields that `checkDragCaptcha` returns. */
interface Solved {
  grant_type: 'drag'
  [field: string]: unknown
}

export const commonsSmsCodeSend = get('v3/msg/front/commons/smsCodeSend')<Solved & { mobile: string; type: 'free' }>

export const commonsGetCaptchaSend = get('v3/msg/front/commons/getCaptchaSend')<
  Solved & { verifyType: 2; mobile: string; verifyCode: string; verifyKey: string }
>

/** Sends an SMS code without asking for a captcha. */
export const commonsSmsCode = get('v3/msg/front/commons/smsCode')<{ mobile: string; type: string }>

/** Sends a code by e-mail (`verifyType` 1) or SMS (2). State 267: the member must verify the old address first. */
export const commonsSendVerifyCode = get('v3/msg/front/commons/sendVerifyCode')<{
  verifyType: 1 | 2
  changeType?: 'old' | 'new' | ''
  verifyAddr: string
  type?: string
}>
