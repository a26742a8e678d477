/*
 * Serves a member's platform coins, which are the held packets whose redPacketType is COIN. The
 * balance comes from coinTotal both in the summary and beside the flow, so the two screens agree.
 * Receiving is handed to claimCoins as a whole.
 */
import type * as calls from '@/api/promotion/front/platformCoin'
import { claimCoins, runningActivity } from '../../../areas/coinEnvelope/envelope'
import { secondsUntil } from '../../../areas/goods/goods'
import { COIN, coinTotal, flowsOf, heldPackets, windowText } from '../../../areas/wallet/packets'
import { HOUR, paged, whole, type Answers } from '../../../core'

const UNION_SHOP = 3

export default {
  'GET v3/promotion/front/platformCoin/summary': ({ world, member }) => ({
    availableAmount: coinTotal(world, member().memberId),
  }),
  'GET v3/promotion/front/platformCoin/popup': ({ data, member }) => {
    // The result is not used, but a request for which member() throws stops here, before the
    // activity is looked up.
    member()
    const running = runningActivity(data.miniAppId)
    // With no running activity the spread adds nothing, and the answer is just enable 0.
    return { enable: running ? 1 : 0, ...running }
  },
  'POST v3/promotion/front/platformCoin/receive': claimCoins,
  'GET v3/promotion/front/platformCoin/list': (call) => {
    const coins = heldPackets(call.world, call.member().memberId).filter((one) => one.redPacketType === COIN)
    // Validity is rounded up to whole hours, so a window of 90 minutes counts as 2.
    const rows = coins.map((coin) => ({
      redPacketId: coin.redPacketId,
      title: coin.title,
      amount: coin.availableAmount,
      scopeText: '全平台可用',
      usageTimeText: windowText(coin),
      validityHours: Math.ceil((Date.parse(coin.validEndTime) - Date.parse(coin.validStartTime)) / HOUR),
      validEndTime: coin.validEndTime.slice(0, 16),
      remainSeconds: secondsUntil(coin.validEndTime),
      useType: 1,
    }))
    return paged(call, rows)
  },
  'GET v3/promotion/front/platformCoin/flow': (call) => {
    const { memberId } = call.member()
    const rows = flowsOf(call.world, memberId, COIN).map(({ flow, packet: { title, fairName } }) => ({
      ...flow,
      title,
      fairName,
    }))
    // The total covers the member's whole balance, not just the flows on this page.
    return { ...paged(call, rows), statisData: { availableAmount: coinTotal(call.world, memberId) } }
  },
  'GET v3/promotion/front/platformCoin/eligibleStores': (call) => {
    call.member()
    const stores = call.world.stores.filter((one) => one.webStoreType !== UNION_SHOP)
    return whole(
      call,
      stores.map(({ storeId, storeName, storeLogo }) => ({ storeId, storeName, storeLogoUrl: storeLogo })),
    )
  },
} satisfies Answers<typeof calls>
