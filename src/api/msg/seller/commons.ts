import { post } from '@/api/call'

/** Sends an SMS code. Only "register" needs the code of a captcha (`verifyCode`, `verifyKey`). */
export const sellerSmsCode = post('v3/msg/seller/commons/smsCode')<
  {
    mobile: string
    type: 'free' | 'register' | 'retrieve' | 'other'
    verifyType?: 2
    verifyCode?: string
    verifyKey?: string
  },
  null
>
