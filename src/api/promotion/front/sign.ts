import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

export interface SignDay {
  date: string
  /** 2: the member signed in on this day. */
  signRecordState: number
}

/** Daily sign-in activity (签到) with the member's progress. */
export interface SignInfo {
  signActivityId: Id
  startTime: string
  endTime: string
  /** 1 not signed in today, 2 signed in. */
  isSign: number
  integralPerSign: number
  /** Consecutive days that earn the bonus; 0 for no bonus. */
  continueNum: number
  bonusIntegral: number
  bonusVoucher: number
  bonusVoucherName?: string
  bonusRules?: string
  memberSignInfoList?: SignDay[] | null
  share?: { shareTitle?: string; shareDesc?: string; shareImgUrl?: string } | null
  /** 1: the member centre shows a reminder with the picture of `notice`. */
  isRemind: number
  notice?: { imgPath?: string } | null
}

/** Returns the current activity. State 255: there is none. */
export const signActivityDetail = get('v3/promotion/front/sign/activity/detail')<void, SignInfo>

/** Signs in for today. `source`: 3 Android, 4 iOS, 0 any other. */
export const signActivityDoSign = post('v3/promotion/front/sign/activity/doSign')<{
  source: number
  signActivityId: Id
}>
