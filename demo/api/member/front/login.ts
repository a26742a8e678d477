import type * as calls from '@/api/member/front/login'
import { bindMobile, bindWechat, checkSmsCode, signIn } from '../../../areas/login/signIn'
import { removeAccount } from '../../../areas/security/security'
import type { Answers, Routes } from '../../../core'

export default {
  // An unknown WeChat identity gets a `bindKey`, by which the next call binds it to a mobile number.
  'POST v3/member/front/login/wechat/login': (call) => {
    const own = call.world.members.find((member) => member.openid && member.openid === call.data.openid)
    return own ? signIn(call, own) : { redirect: 1, bindKey: call.data.openid }
  },
  'POST v3/member/front/login/wechat/bindMobile': (call) => {
    checkSmsCode(call.data.smsCode)
    if (call.data.bindKey) return signIn(call, bindWechat(call))
    // Without a `bindKey` the member is signed in already, and keeps the tokens.
    return { ...signIn(call, bindMobile(call)), access_token: '', refresh_token: '' }
  },
  'POST v3/member/front/login/remove': removeAccount,
} satisfies Answers<typeof calls>

export const untyped = {
  'POST v3/member/front/login/wechat/getOpenId': ({ data }) => `openid-${data.code}`,
} satisfies Routes
