import type * as calls from '@/api/seller/seller/store'
import type { Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/store/detail': (call) => call.seller(),
} satisfies Answers<typeof calls>
