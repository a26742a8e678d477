import type * as calls from '@/api/promotion/front/platformCoin'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/platformCoin/summary': ({ member }) => ({ availableAmount: member().coins }),
} satisfies Answers<typeof calls>
