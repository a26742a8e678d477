import type * as calls from '@/api/seller/front/vendor'
import { signIn } from '../../../areas/login/signIn'
import { refuse, type Answers } from '../../../core'

export default {
  'POST v3/seller/front/mobile/vendor/login/memberSwitchSeller': (call) =>
    call.member().storeId ? signIn(call, call.member()) : refuse(267, '您还没有开通网店', { applyState: 0 }),
} satisfies Answers<typeof calls>
