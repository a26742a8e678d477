import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** Returns the id of the red-packet activity (探店红包) that is running in the shop. */
export const adLotteryGetCurrentActivityId = get('v3/promotion/front/adLottery/getCurrentActivityId')<
  { storeId: Id },
  Id | null
>

export interface Joiner {
  memberAvatar?: string
  memberName: string
}

export interface AdRow {
  id: Id
  /** Only a blank if the ad is a red packet for visiting the shop (探店红包). */
  adName?: string | null
  coverImage?: string
  watchSecondsRequired?: number
  lotteryRequiredPeople: number
  /** Codes differ by call: see `LIST_STATUS`, `DETAIL_STATUS` and `RECORD_STATUS` in features/ads/rules.ts. */
  frontStatus: number
  startTime?: string
  endTime?: string
}

export interface AdDetail extends AdRow {
  storeId: Id
  storeName: string
  storeLogo?: string
  fairId?: Id
  /** Still frame of the video; `coverImage` is shown if it is missing. */
  coverImg?: string
  videoUrl?: string
  /** Number of members who have joined. */
  followNum: number
  isFllowStore?: number
  isJoin: number
  isWin: number
  joinList?: Joiner[] | null
  adSetting?: { copywrit?: string; posterImg?: string } | null
  couponInfo?: { useTypeStr?: string; effectiveTimeStr?: string; couponContentStr?: string; publishNum?: number } | null
  description?: string
}

export interface Claim {
  /** 1 cash, 2 goods. */
  redPacketType?: Id
  totalAmount?: Amount
}

type Named = { adLotteryId: Id }
type Session = { sessionToken: string }

export const adLotteryList = get('v3/promotion/front/adLottery/list')<
  Paging & { adName: string; storeId: Id },
  Listing<AdRow>
>
export const adLotteryDetail = get('v3/promotion/front/adLottery/detail')<{ id: Id }, AdDetail>
export const adLotteryInvolved = get('v3/promotion/front/adLottery/involved')<Named>
export const adLotteryWinningList = get('v3/promotion/front/adLottery/winningList')<Named, Joiner[]>
export const adLotteryCheckClaimStatus = get('v3/promotion/front/adLottery/checkClaimStatus')<Named, Claim>
export const adLotteryUserParticipateList = get('v3/promotion/front/adLottery/userParticipateList')<
  { status: Id },
  { list?: AdRow[] }
>
export const adLotteryBrowseStart = post('v3/promotion/front/adLottery/browse/start')<Named & { storeId: Id }, Session>
export const adLotteryBrowseHeartbeat = post('v3/promotion/front/adLottery/browse/heartbeat')<Session>
export const adLotteryBrowseEnd = post('v3/promotion/front/adLottery/browse/end')<Session>
