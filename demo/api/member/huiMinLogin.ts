/*
 * Signs a member in from a partner's container app in two steps: a login code is exchanged for an
 * openid, which is then sent back with a user code for the tokens.
 */
import type * as calls from '@/api/member/huiMinLogin'
import { signIn } from '../../areas/login/signIn'
import { refuse, type Answers } from '../../core'

const OPENID = 'demo-container-openid'

// The partner's app always signs in the demonstration member.
export default {
  'GET v3/member/huiMinLogin/getJsCode': ({ data }) =>
    data.jsCode === 'demo-login-code' ? { openid: OPENID } : refuse(255, '登录凭证无效'),
  'POST v3/member/huiMinLogin/login': (call) => {
    // Both must match: the openid ties this call to the answer of `getJsCode`.
    if (call.data.code !== 'demo-user-code' || call.data.openid !== OPENID) refuse(255, '用户信息凭证无效')
    const { access_token, refresh_token } = signIn(call, call.world.members[0])
    return { access_token, refresh_token }
  },
} satisfies Answers<typeof calls>
