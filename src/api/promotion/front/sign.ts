import { get, post } from '@/api/call'
import type { Id } from '@/utils/types'

export interface SignDay {
  date: string
  /** 2 signed. */
  signRecordState: number
}

/** The sign-in activity as the member sees it. */
export interface SignInfo {
  signActivityId: Id
  startTime: string
  endTime: string
  /** 1 not yet today, 2 done. */
  isSign: number
  integralPerSign: number
  /** Days in a row that earn the bonus; 0 without one. */
  continueNum: number
  bonusIntegral: number
  bonusVoucher: number
  bonusVoucherName?: string
  bonusRules?: string
  memberSignInfoList?: SignDay[] | null
  share?: { shareTitle?: string; shareDesc?: string; shareImgUrl?: string } | null
  /** 1: the member centre reminds of it, with the picture of `notice`. */
  isRemind: number
  notice?: { imgPath?: string } | null
}

/** Answers 255 while there is no activity. */
export const signActivityDetail = get('v3/promotion/front/sign/activity/detail')<void, SignInfo>

/** `source`: 3 Android, 4 iOS, else 0. */
export const signActivityDoSign = post('v3/promotion/front/sign/activity/doSign')<{
  source: number
  signActivityId: Id
}>
