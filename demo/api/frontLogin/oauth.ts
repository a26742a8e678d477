import type * as calls from '@/api/frontLogin/oauth'
import { checkPictureCode } from '../../areas/login/captcha'
import { checkSmsCode, memberByMobile, register, signIn, signOut } from '../../areas/login/signIn'
import { refuse, type Answers } from '../../core'

export default {
  // loginType 1: account and password; 2: mobile and SMS code, which also registers a new mobile.
  'POST v3/frontLogin/oauth/token': (call) => {
    const { world, data } = call
    if (Number(data.loginType) === 2) {
      checkSmsCode(data.password)
      return signIn(call, memberByMobile(world, data.username) ?? register(world, data.username))
    }
    const member = world.members.find((one) => [one.memberMobile, one.memberName].includes(data.username))
    if (!member?.password || member.password !== data.password) refuse(255, '账号或密码错误')
    return signIn(call, member)
  },
  'POST v3/frontLogin/oauth/register': (call) => {
    const { world, data } = call
    checkPictureCode(call, data.verifyKey, data.verifyCode)
    checkSmsCode(data.code)
    if (memberByMobile(world, data.phone)) refuse(255, '该手机号已注册，请直接登录')
    // Ignores the guest's cart, so that the app must add its goods after the login.
    return signIn({ ...call, data: { ...data, cartInfo: '' } }, register(world, data.phone))
  },
  'POST v3/frontLogin/oauth/logout': (call) => signOut(call),
} satisfies Answers<typeof calls>
