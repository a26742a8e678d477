import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Amount, Id } from '@/utils/types'

export interface Coin {
  redPacketId: Id
  title: string
  amount: Amount
  coverImage?: string | null
  scopeText: string
  usageTimeText: string
  /** Hours that the coin is valid after its receipt. */
  validityHours?: number | null
  validEndTime?: string | null
  remainSeconds?: number | null
  /** 1: the coin can be used. */
  useType: Id
}

export interface CoinFlow {
  flowId: Id
  title?: string | null
  fairName: string
  /** 1 received, 2 used, 3 expired. */
  flowType: number
  statusText?: string | null
  amount: Amount
  flowTime: string
}

export interface CoinStore {
  storeId: Id
  storeName: string
  storeLogoUrl?: string | null
}

/** Page of a list whose `total` may be missing. */
export interface Counted<Row> {
  list?: Row[] | null
  pagination?: { total?: number | null } | null
}

export const platformCoinSummary = get('v3/promotion/front/platformCoin/summary')<
  void,
  { availableAmount?: Amount } | null
>

/** Returns the coin (墟币) activity of a market's mini program; `enable` is 1 while it runs. */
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
export const platformCoinList = get('v3/promotion/front/platformCoin/list')<Paging, Counted<Coin>>

export const platformCoinFlow = get('v3/promotion/front/platformCoin/flow')<
  Paging,
  Counted<CoinFlow> & { statisData?: { availableAmount?: Amount } | null }
>

export const platformCoinEligibleStores = get('v3/promotion/front/platformCoin/eligibleStores')<void, CoinStore[]>
