import { get } from '@/api/call'
import type { Id } from '@/utils/types'

/** The red-packet activity that runs in the shop now. */
export const adLotteryGetCurrentActivityId = get('v3/promotion/front/adLottery/getCurrentActivityId')<
  { storeId: Id },
  Id | null
>
