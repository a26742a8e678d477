/*
 * Answers its one route by passing the member behind the call to the shared seller sign-in.
 */
import type * as calls from '@/api/seller/front/vendor'
import { signInSeller } from '../../../areas/seller/settlement/applications'
import type { Answers } from '../../../core'

export default {
  'POST v3/seller/front/mobile/vendor/login/memberSwitchSeller': (call) => signInSeller(call, call.member()),
} satisfies Answers<typeof calls>
