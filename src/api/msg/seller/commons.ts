import { post } from '@/api/call'

/** A registration also sends its picture code. */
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
