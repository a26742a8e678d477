import type * as calls from '@/api/promotion/front/marketFairStore'
import { isAd, statusOf } from '../../../areas/ads/lottery'
import { storeOf } from '../../../areas/goods/find'
import { whole, type Answers } from '../../../core'

/** Shops that have left; the real list keeps such rows. */
const LEFT = [
  { storeId: 0, storeName: '已注销网店' },
  { storeId: 99, storeName: ' ' },
]

export default {
  // Outside a fair's mini program: every shop that ever gave packets. Inside: those with one running, on the first fair.
  'GET v3/promotion/front/marketFairStore/listByMiniApp': (call) => {
    const { world, data } = call
    const fair = world.fairs.find(({ miniAppId }) => miniAppId && miniAppId === data.miniAppId)
    const packets = world.adLotteries.filter((ad) => !isAd(ad) && !ad.isInvalid)
    const shown = fair
      ? packets.filter((ad) => statusOf(ad) === 2 && (fair === world.fairs[0] || ad.terms.fairId === fair.id))
      : packets
    const rows = [...new Set(shown.map(({ storeId }) => storeId))].map((storeId) => ({
      storeId,
      storeName: storeOf(world, storeId)!.storeName,
    }))
    return fair ? { records: [...rows, ...LEFT] } : whole(call, rows)
  },
} satisfies Answers<typeof calls>
