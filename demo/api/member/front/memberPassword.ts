/*
 * Sets, resets and changes a member's login and payment passwords, and moves the member to another
 * mobile number or email. Setting or resetting a password rests on a code, while changing one
 * rests on the old password. For a new email, `verifyOldEmail` proves the old address and
 * `editEmail` then rebinds.
 */
import type * as calls from '@/api/member/front/memberPassword'
import { checkSmsCode, memberByMobile } from '../../../areas/login/signIn'
import { changePassword, holderOf, prove, rebind } from '../../../areas/security/security'
import { refuse, say, type Answers } from '../../../core'

export default {
  'POST v3/member/front/memberPassword/resetLoginPwd': ({ world, data }) => {
    // The code is checked before the number is looked up, so a wrong code is refused whether or
    // not the number is registered.
    checkSmsCode(data.verifyCode)
    // Finds the member by number, because someone who forgot the password isn't signed in.
    const own = memberByMobile(world, data.memberMobile) ?? refuse(255, '该手机号尚未注册')
    own.password = String(data.loginPwd)
    return say('密码已重置，请重新登录')
  },
  'POST v3/member/front/memberPassword/addLoginPwd': (call) => {
    // `holderOf` gets the number and the code and returns the member whose password is then set.
    holderOf(call, 'memberMobile', call.data.memberMobile, call.data.verifyCode).password = call.data.loginPwd
    return say('设置成功')
  },
  'POST v3/member/front/memberPassword/addPayPwd': (call) => {
    holderOf(call, 'memberMobile', call.data.memberMobile, call.data.verifyCode).payPwd = call.data.payPwd
    return say('设置成功')
  },
  'POST v3/member/front/memberPassword/editLoginPwd': ({ data, member }) =>
    changePassword(member(), 'password', data.oldLoginPwd, data.loginPwd),
  'POST v3/member/front/memberPassword/editPayPwd': ({ data, member }) =>
    changePassword(member(), 'payPwd', data.oldPayPwd, data.payPwd),
  'POST v3/member/front/memberPassword/editMobile': (call) => rebind(call, 'memberMobile', call.data.smsCode),
  'POST v3/member/front/memberPassword/verifyOldEmail': (call) =>
    prove(call, 'memberEmail', call.data.memberEmail, call.data.emailCode),
  'POST v3/member/front/memberPassword/editEmail': (call) => rebind(call, 'memberEmail', call.data.emailCode),
} satisfies Answers<typeof calls>
