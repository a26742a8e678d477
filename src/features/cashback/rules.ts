import type { ShelfGoods } from '@/api/goods/front/goods'
import type { FreeQueueData } from '@/api/promotion/front/cashback'
import { chainOfQuery } from '@/components/deco/topicChain'
import { safeDecode, withKeys, type Query } from '@/platform/page'
import { parseTime } from '@/utils/countdown'

const CASH_BACK = 602

/** Reads the query of the activity's page. For a scanned code, `scene` contains the activity and the host app. */
export function readEntry(query: Query) {
  const [id, app] = safeDecode(safeDecode(query.scene)).split(',')
  return {
    freeQueueId: query.scene ? id : (query.activityId ?? ''),
    host: query.scene ? { app } : query,
    chain: chainOfQuery(query),
  }
}

type Entry = ReturnType<typeof readEntry>

export const listsShops = (activity?: FreeQueueData) => Number(activity?.activityType) === 2

export const ENDED = '活动已结束'

/** Returns why the goods cannot be bought, or '' while the activity runs. */
export function hindrance({ startTime, endTime }: FreeQueueData, now: number) {
  if (parseTime(startTime) > now) return '活动未开始'
  return parseTime(endTime) < now ? ENDED : ''
}

export const goodsQuery = ({ defaultProductId, goodsId }: ShelfGoods, { freeQueueId, chain }: Entry) => ({
  productId: defaultProductId,
  goodsId,
  freeQueueId,
  freeQueueActivity: CASH_BACK,
  ...chain,
})

export const sharePath = ({ freeQueueId }: Entry, platform?: string) =>
  withKeys('/extra/freeQueue/list', { activityId: freeQueueId, ...(platform && { app: platform }) })

export const chained = (address: string, { chain }: Entry) => withKeys(address, chain ?? {})
