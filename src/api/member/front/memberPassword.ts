import { post } from '@/api/call'

export const memberPasswordResetLoginPwd = post('v3/member/front/memberPassword/resetLoginPwd')<{
  memberMobile: string
  verifyCode: string
  loginPwd: string
}>
