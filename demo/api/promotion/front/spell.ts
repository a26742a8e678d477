/*
 * Serves group-buying deals, promotion type 102, with their open teams. Both list calls give the
 * same rows from zoneList.
 */
import type * as calls from '@/api/promotion/front/spell'
import { priceNow } from '../../../areas/goods/goods'
import { askedActivity } from '../../../areas/promotion/detail'
import { openTeams } from '../../../areas/promotion/promotions'
import { zoneList } from '../../../areas/zones/lists'
import { sameId, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/spell/detail': (call) => {
    const { activity, product, common, price, state } = askedActivity(call, 102)
    // A product without a leader price gets 0, which also turns leaderIsPromotion off.
    const leaderPrice = activity.leaderPrices[product.productId] ?? 0
    return {
      ...common,
      spellId: activity.promotionId,
      spellPrice: price,
      leaderPrice,
      leaderIsPromotion: leaderPrice ? 1 : 0,
      productPrice: priceNow(call.world, product),
      requiredNum: activity.requiredNum,
      /** 0 announced, 1 running, 2 over. */
      state: state - 1,
    }
  },
  'GET v3/promotion/front/spell/list': (call) => zoneList(call, 102),
  'GET v3/promotion/front/spell/listStoreGoods': (call) => zoneList(call, 102),
  'GET v3/promotion/front/spell/teamList': (call) => {
    // The search goes by id alone, so the type is tested afterwards. An unknown id or an activity
    // of another type gives an empty team list, not a refusal. Guests are allowed.
    const activity = call.world.activities.find((one) => sameId(one.promotionId, call.data.spellId))
    return { list: activity?.promotionType === 102 ? openTeams(call.world, activity, call.guest()) : [] }
  },
} satisfies Answers<typeof calls>
