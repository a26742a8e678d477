import type * as calls from '@/api/promotion/front/adLottery'
import { isRunning } from '../../../areas/goods/goods'
import { sameId, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/adLottery/getCurrentActivityId': ({ world, data }) =>
    world.adLotteries.find((one) => sameId(one.storeId, data.storeId) && isRunning(one))?.id ?? null,
} satisfies Answers<typeof calls>
