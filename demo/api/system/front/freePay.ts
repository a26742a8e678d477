/*
 * Answers with the shared list `FREE_PAY_LIMITS`, without reading any field of the request.
 */
import type * as calls from '@/api/system/front/freePay'
import { FREE_PAY_LIMITS } from '../../../areas/security/security'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/system/front/freePay/list': (call) => whole(call, FREE_PAY_LIMITS),
} satisfies Answers<typeof calls>
