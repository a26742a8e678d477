import { get } from '@/api/call'
import type { Amount } from '@/utils/types'

export const platformCoinSummary = get('v3/promotion/front/platformCoin/summary')<
  void,
  { availableAmount?: Amount } | null
>
