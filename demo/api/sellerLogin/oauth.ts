/*
 * Signs sellers in and out. For the grant type 'free' the token route checks an SMS code and finds
 * the member by mobile number; for other types it checks the picture code, then name and password.
 * Both ways accept only members with a vendorId and end in signInSeller.
 */
import type * as calls from '@/api/sellerLogin/oauth'
import { checkPictureCode } from '../../areas/login/captcha'
import { checkSmsCode, memberByMobile, signOut } from '../../areas/login/signIn'
import { signInSeller } from '../../areas/seller/settlement/applications'
import { refuse, type Answers } from '../../core'

export default {
  'POST v3/sellerLogin/oauth/token': (call) => {
    const { world, data } = call
    if (data.grant_type === 'free') {
      checkSmsCode(data.smsCode)
      const member = memberByMobile(world, data.mobile)
      return member?.vendorId ? signInSeller(call, member) : refuse(255, '该手机号尚未注册商户')
    }
    checkPictureCode(call, data.verifyKey, data.verifyCode)
    // The username may be a mobile number or a member name; the first member that matches either
    // is taken.
    const member = world.members.find((one) => [one.memberMobile, one.memberName].includes(data.username ?? ''))
    // A member without a password is refused here, because a missing sent password would otherwise
    // equal it.
    if (!member?.vendorId || !member.password || member.password !== data.password) refuse(255, '账号或密码错误')
    return signInSeller(call, member)
  },
  'POST v3/sellerLogin/oauth/logout': (call) => signOut(call),
} satisfies Answers<typeof calls>
