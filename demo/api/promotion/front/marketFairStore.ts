import type * as calls from '@/api/promotion/front/marketFairStore'
import { isAd, statusOf } from '../../../areas/ads/lottery'
import { storeOf } from '../../../areas/goods/find'
import { whole, type Answers } from '../../../core'

/** Rows without a shop id or without a name, on purpose: the app must leave them out. */
const LEFT = [
  { storeId: 0, storeName: '已注销网店' },
  { storeId: 99, storeName: ' ' },
]

export default {
  // Without a fair's `miniAppId`, lists all shops with red packets. With it, lists only shops whose red packets are
  // running and belong to this fair. The first fair also gets the other fairs' running red packets.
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
