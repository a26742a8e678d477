import { get, post } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

export const platformCoinSummary = get('v3/promotion/front/platformCoin/summary')<
  void,
  { availableAmount?: Amount } | null
>

/** The coin activity of a market fair's mini program; `enable` is 1 while it runs. */
export const platformCoinPopup = get('v3/promotion/front/platformCoin/popup')<
  { miniAppId: string },
  {
    enable: number
    activityId?: Id | null
    fairId?: Id | null
    title?: string
    tagName?: string
    notice?: string
  } | null
>

export const platformCoinReceive = post('v3/promotion/front/platformCoin/receive')<
  { activityId: Id; miniAppId: string },
  { activityId?: Id; amount?: Amount | null; validEndTime?: string | null; tagName?: string }
>
