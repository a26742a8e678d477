/*
 * Answers requests for verification codes without sending anything: each route runs its own
 * checks, then `send` refuses locked accounts and reports success.
 */
import type * as calls from '@/api/msg/front/commons'
import { checkPictureCode, usePuzzle } from '../../../areas/login/captcha'
import { memberByMobile } from '../../../areas/login/signIn'
import { checkProven } from '../../../areas/security/security'
import { refuse, say, type Answers, type Call } from '../../../core'

function send({ world, data }: Call) {
  // The routes name the target differently, as `mobile` or `verifyAddr`.
  const mobile = data.mobile ?? data.verifyAddr
  if (!mobile) refuse(255, '请输入手机号!')
  // A number without a member passes, since someone new needs a code too.
  if (memberByMobile(world, mobile)?.locked) refuse(255, '账号已被锁定，请联系客服')
  return say('验证码已发送')
}

export default {
  'GET v3/msg/front/commons/smsCodeSend': (call) => {
    usePuzzle(call, call.data.id)
    return send(call)
  },
  'GET v3/msg/front/commons/getCaptchaSend': (call) => {
    // The picture code is checked before the puzzle is used, so a mistyped code doesn't use up the
    // puzzle.
    checkPictureCode(call, call.data.verifyKey, call.data.verifyCode)
    usePuzzle(call, call.data.id)
    return send(call)
  },
  'GET v3/msg/front/commons/smsCode': send,
  'GET v3/msg/front/commons/sendVerifyCode': (call) => {
    const { changeType, verifyType } = call.data
    // A code for a new mobile or email requires that the old one was proven first; `verifyType` 1
    // means the email.
    if (changeType === 'new') checkProven(call.member(), verifyType === '1' ? 'memberEmail' : 'memberMobile', 267)
    return send(call)
  },
} satisfies Answers<typeof calls>
