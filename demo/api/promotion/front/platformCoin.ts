import type * as calls from '@/api/promotion/front/platformCoin'
import { coinTotal } from '../../../areas/wallet/packets'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/platformCoin/summary': ({ world, member }) => ({
    availableAmount: coinTotal(world, member().memberId),
  }),
} satisfies Answers<typeof calls>
