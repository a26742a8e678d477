import type * as calls from '@/api/seller/seller/vendor'
import { checkPictureCode } from '../../../areas/login/captcha'
import { checkSmsCode, memberByMobile, register, signIn } from '../../../areas/login/signIn'
import { refuse, say, type Answers } from '../../../core'

export default {
  'POST v3/seller/seller/vendor/register': (call) => {
    const { world, data } = call
    checkPictureCode(call, data.verifyKey, data.verifyCode)
    checkSmsCode(data.smsCode)
    if (memberByMobile(world, data.vendorMobile)) refuse(255, '该手机号已注册，请直接登录')
    if (world.members.some(({ memberName }) => memberName === data.vendorName)) refuse(255, '商户账号已被使用')
    const account = { memberName: data.vendorName, password: data.vendorPassword, vendorId: world.newId() }
    return signIn(call, register(world, data.vendorMobile, account))
  },
  'POST v3/seller/seller/mobile/vendor/retrievePwd': ({ world, data }) => {
    checkSmsCode(data.smsCode)
    const member = memberByMobile(world, data.mobile)
    if (!member?.vendorId) refuse(255, '该手机号尚未注册商户')
    member.password = data.newPwd
    return say('密码已重置，请重新登录')
  },
} satisfies Answers<typeof calls>
