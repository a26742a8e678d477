import { post } from '@/api/call'

/** Sends an SMS code. Only "register" needs a picture code (`verifyCode`, `verifyKey`). */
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
