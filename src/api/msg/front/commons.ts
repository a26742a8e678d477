import { get } from '@/api/call'

/** The fields that `checkDragCaptcha` returns. */
interface Solved {
  grant_type: 'drag'
  [field: string]: unknown
}

export const commonsSmsCodeSend = get('v3/msg/front/commons/smsCodeSend')<Solved & { mobile: string; type: 'free' }>

export const commonsGetCaptchaSend = get('v3/msg/front/commons/getCaptchaSend')<
  Solved & { verifyType: 2; mobile: string; verifyCode: string; verifyKey: string }
>

/** Sends an SMS code without a puzzle. */
export const commonsSmsCode = get('v3/msg/front/commons/smsCode')<{ mobile: string; type: string }>

/** `verifyType`: 1 e-mail, 2 SMS. With `changeType` "new", state 267 means: verify the old address first. */
export const commonsSendVerifyCode = get('v3/msg/front/commons/sendVerifyCode')<{
  verifyType: 1 | 2
  changeType?: 'old' | 'new' | ''
  verifyAddr: string
  type?: string
}>
