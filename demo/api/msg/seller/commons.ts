/*
 * Answers a request for an SMS code: 'register' must pass the picture code, 'other' skips the
 * checks, and every other type needs a mobile whose member has a `vendorId`.
 */
import type * as calls from '@/api/msg/seller/commons'
import { checkPictureCode } from '../../../areas/login/captcha'
import { memberByMobile } from '../../../areas/login/signIn'
import { refuse, say, type Answers } from '../../../core'

export default {
  'POST v3/msg/seller/commons/smsCode': (call) => {
    const { world, data } = call
    if (data.type === 'register') checkPictureCode(call, data.verifyKey, data.verifyCode)
    else if (data.type !== 'other' && !memberByMobile(world, data.mobile)?.vendorId) refuse(255, '该手机号尚未注册商户')
    return say('验证码已发送')
  },
} satisfies Answers<typeof calls>
