import type * as calls from '@/api/member/front/memberPassword'
import { checkSmsCode, memberByMobile } from '../../../areas/login/signIn'
import { refuse, say, type Answers } from '../../../core'

export default {
  'POST v3/member/front/memberPassword/resetLoginPwd': ({ world, data }) => {
    checkSmsCode(data.verifyCode)
    const own = memberByMobile(world, data.memberMobile) ?? refuse(255, '该手机号尚未注册')
    own.password = String(data.loginPwd)
    return say('密码已重置，请重新登录')
  },
} satisfies Answers<typeof calls>
