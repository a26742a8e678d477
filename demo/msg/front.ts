/*
 * Answers requests for an SMS code with a success message, without recording anything in `send`.
 * Two of the routes put captcha checks in front of it. The results of those checks are ignored, so
 * they can stop a call only by throwing.
 */
import { refuse, say, type Call, type Routes } from '../core'
import { checkPictureCode, usePuzzle } from '../areas/login/captcha'
import { memberByMobile } from '../areas/login/signIn'

/**
 * The number arrives as `mobile` or as `verifyAddr`. Numbers without a member pass, as only a
 * locked account is refused.
 */
function send({ world, data }: Call) {
  const mobile = data.mobile ?? data.verifyAddr
  if (!mobile) refuse(255, '请输入手机号!')
  if (memberByMobile(world, mobile)?.locked) refuse(255, '账号已被锁定，请联系客服')
  return say('验证码已发送')
}

export default {
  'GET commons/smsCodeSend': (call) => {
    usePuzzle(call, call.data.id)
    return send(call)
  },
  'GET commons/getCaptchaSend': (call) => {
    checkPictureCode(call, call.data.verifyKey, call.data.verifyCode)
    usePuzzle(call, call.data.id)
    return send(call)
  },
  'GET commons/smsCode': send,
  'GET commons/sendVerifyCode': send,
  'POST AppClientLog/saveClient': () => null,
} satisfies Routes
