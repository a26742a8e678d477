import { get } from '@/api/call'

/** What the solved puzzle answered. */
interface Solved {
  grant_type: 'drag'
  [field: string]: unknown
}

export const commonsSmsCodeSend = get('v3/msg/front/commons/smsCodeSend')<Solved & { mobile: string; type: 'free' }>

export const commonsGetCaptchaSend = get('v3/msg/front/commons/getCaptchaSend')<
  Solved & { verifyType: 2; mobile: string; verifyCode: string; verifyKey: string }
>

/** Without a puzzle. */
export const commonsSmsCode = get('v3/msg/front/commons/smsCode')<{ mobile: string; type: string }>

/** `verifyType`: 1 e-mail, 2 SMS. For a "new" address, 267 says that the old one must be proven first. */
export const commonsSendVerifyCode = get('v3/msg/front/commons/sendVerifyCode')<{
  verifyType: 1 | 2
  changeType?: 'old' | 'new' | ''
  verifyAddr: string
  type?: string
}>
