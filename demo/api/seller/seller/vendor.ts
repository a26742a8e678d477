/*
 * Handles a merchant's account: registering, resetting or changing the password, and changing the
 * mobile number. The handlers run their checks first and write last, so a refused call leaves the
 * member as it was. A member counts as a merchant through its vendorId.
 */
import type * as calls from '@/api/seller/seller/vendor'
import { checkPictureCode } from '../../../areas/login/captcha'
import { checkSmsCode, memberByMobile, register, signIn } from '../../../areas/login/signIn'
import { refuse, say, type Answers } from '../../../core'

export default {
  'POST v3/seller/seller/vendor/register': (call) => {
    const { world, data } = call
    checkPictureCode(call, data.verifyKey, data.verifyCode)
    checkSmsCode(data.smsCode)
    // Any member who holds the number blocks it, with or without a vendorId, because members are
    // looked up by mobile number.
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
  'POST v3/seller/seller/mobile/vendor/updatePwd': ({ member, data }) => {
    if (member().password !== data.oldPwd) refuse(255, '当前登录密码不正确')
    if (data.newPwd !== data.confirmPwd) refuse(255, '两次输入的密码不一致')
    if (data.newPwd === data.oldPwd) refuse(255, '新密码不能与旧密码相同')
    // The range from ! to ~ covers the printable ASCII characters without the space, so 'abc-123'
    // passes and 'abc 123' fails.
    if (!/^[!-~]{6,20}$/.test(data.newPwd)) refuse(255, '密码应为6到20位字母、数字或符号')
    member().password = data.newPwd
    return say('密码修改成功')
  },
  'POST v3/seller/seller/mobile/vendorMobile/update': ({ world, member, seller, data }) => {
    seller()
    if (member().memberMobile !== data.oldMobile) refuse(255, '原手机号与注册手机号不一致')
    checkSmsCode(data.oldMobileCode)
    checkSmsCode(data.newMobileCode)
    // Accepts 11 digits that start with 13 to 19: 13800000000 passes, 12800000000 does not.
    if (!/^1[3-9]\d{9}$/.test(data.newMobile)) refuse(255, '请输入正确的手机号')
    // This also refuses the member's present number, since the lookup then finds the member
    // itself.
    if (memberByMobile(world, data.newMobile)) refuse(255, '该手机号已被使用')
    member().memberMobile = data.newMobile
    return say('更换成功，请重新登录')
  },
} satisfies Answers<typeof calls>
