import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface DrawPrize {
  prizeId: number
  prizeName: string
  prizeImageUrl?: string | null
  /** 1 points, otherwise a coupon. */
  prizeType?: number
}

export interface LotDetail {
  drawId: Id
  /** 1 grid, 2 wheel, 3 scratch card, 4 shake, 5 flip card. */
  drawType: number
  drawTypeValue: string
  startTime: string
  endTime: string
  /** Number of draws for each member: per day if `ruleType` is 1, otherwise in total. */
  ruleNum: number
  ruleType: number
  drawDescription?: string | null
  integralUse: number
  /** 3: each draw must be paid for first. */
  payType?: number
  drawPrizeVOList?: DrawPrize[] | null
  losePrizeDescription?: string | null
  losePrizeImageUrl?: string | null
  backgroundImageUrl?: string | null
  availableButtonImageUrl?: string | null
  chanceOutButtonImageUrl?: string | null
}

export interface LotResult {
  /** 1: the member has won. */
  isPrize: number
  prizeId?: number
  prizeType?: number
  /** The number of points, or the amount of the coupon in yuan. */
  description?: string
  /** 1 an amount off, 2 a discount, 3 a random amount. */
  couponType?: number
  /** For a discount coupon: percentage of the price that is still paid. */
  publishValue?: number
  prizeName?: string
  prizeImage?: string | null
  losePrizeImage?: string | null
}

export interface DrawCounts {
  integral?: number | null
  remainNum?: number | null
  /** Payment number of a draw that is paid but not yet drawn. */
  paySn?: string | null
}

export interface Winner {
  winId: Id
  memberNameHide: string
  prizeName: string
}

export interface DrawRecord {
  isPrize: number
  prizeType?: number
  description: string
  recordTime: string
}

export const drawDetail = get('v3/promotion/front/draw/detail')<{ drawId: number }, LotDetail>

export const drawIntegral = get('v3/promotion/front/draw/integral')<{ drawId: number }, DrawCounts>

export const drawWinList = get('v3/promotion/front/draw/winList')<{ drawId: number }, Winner[]>

/** Draws once. State 588: the member must pay for the draw first. */
export const drawDoDraw = post('v3/promotion/front/draw/doDraw')<{ drawId: number; paySn?: string }, LotResult>

export const drawDrawRecordList = get('v3/promotion/front/draw/drawRecordList')<
  { drawId: Id; isMyPrize: true; current: number },
  Listing<DrawRecord>
>
