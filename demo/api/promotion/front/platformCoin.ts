import type * as calls from '@/api/promotion/front/platformCoin'
import { claimCoins, runningActivity } from '../../../areas/coinEnvelope/envelope'
import { coinTotal } from '../../../areas/wallet/packets'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/platformCoin/summary': ({ world, member }) => ({
    availableAmount: coinTotal(world, member().memberId),
  }),
  'GET v3/promotion/front/platformCoin/popup': ({ data, member }) => {
    member()
    const running = runningActivity(data.miniAppId)
    return { enable: running ? 1 : 0, ...running }
  },
  'POST v3/promotion/front/platformCoin/receive': claimCoins,
} satisfies Answers<typeof calls>
