import { get, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { PrizeCoupon } from './adCoupon'

/** Settings of a shop's video ad or red packet. */
export interface AdTerms {
  adName?: string
  coverImage?: string
  videoUrl?: string
  description?: string
  lotteryRequiredPeople?: Id
  startTime?: string
  endTime?: string
  /** Red packet: 1 the first members win, 2 random members win. Video ad: the rule as a text. */
  lotteryRule?: Id

  couponId?: Id
  watchSecondsRequired?: Id
  sortOrder?: Id

  fairId?: Id
  fairName?: string
  /** Days and periods, such as "2025-03-01~2025-03-03,2025-03-07". */
  timeStr?: string
  /** 1 cash, 2 goods. */
  redPacketType?: number
  cashAmount?: Amount
  cashPacketCount?: number
  /** 1: one winner per packet; 2: `winnerCount` winners. */
  winnerCountType?: number
  winnerCount?: number
  /** 1 equal amounts, 2 random amounts. */
  allocationRule?: number
  cashAmountMinimum?: Amount
  cashAmountMaximum?: Amount
  usageRule?: number
  applicableProductType?: number
  goodsId?: Id
  productId?: Id
  specValueIds?: string
  productPrice?: Amount
  productQuantity?: number
  productTotalAmount?: Amount
  usageTimeType?: number
  usageStartTime?: string
  usageEndTime?: string
  /** In hours, despite its name. */
  validitySeconds?: number
}

export type DayEntry = string | { date?: string }
type Worded =
  | `${'redPacketType' | 'allocationRule' | 'usageRule'}${'Value' | 'Des'}`
  | `${'status' | 'auditStatus' | 'applicableProductType'}Value`
type Text =
  'usageTimeTypeDes' | 'lotteryRuleText' | 'applicableGoods' | 'goodsName' | 'remarks' | 'createTime' | 'auditTime'
type Count = `${'visitor' | 'follow' | 'win' | 'praise' | 'negative' | `${'good' | 'bad'}${'Comment' | 'Review'}`}Num`

/** Activity, or audit record of an activity. An audit record has its own `id`. */
export interface SellerAd
  extends
    AdTerms,
    Partial<Record<Worded | Text, string>>,
    Partial<Record<Count, number | null>>,
    Partial<Record<'psn' | 'auditPsn' | 'psnId' | 'auditPsnId', Id>>,
    Partial<Record<'timeDateList' | 'timeDates' | 'dateList' | 'fairDates', DayEntry[]>> {
  id: Id
  /** Id of the activity that an audit record changes. */
  adLotteryId?: Id
  /** 1 upcoming, 2 running, 3 ended, 4 invalid. */
  status?: number
  /** 1 waiting, 2 passed, 3 refused, 4 to be submitted again. */
  auditStatus?: number
  /** JSON object with the auditor's opinion on each part of the activity. */
  opinion?: string
  couponInfoVO?: PrizeCoupon | null
}

export type AdFilter = Partial<
  Record<'redPacketType' | 'status' | 'auditStatus' | 'storeId', Id> &
    Record<
      | 'adName'
      | 'statusIn'
      | 'createTimeStart'
      | 'createTimeEnd'
      | 'startTimeBegin'
      | 'endTimeEnd'
      | 'startTime'
      | 'endTime',
      string
    >
>
type Asked = AdFilter & { current: number }
export type AdBody = AdTerms & Partial<Record<'id' | 'psn' | 'auditId' | 'storeId', Id>>

export const sellerAdActivityList = get('v3/promotion/seller/mobile/adLottery/activityList')<Asked, Listing<SellerAd>>
export const sellerAdAuditList = get('v3/promotion/seller/mobile/adLottery/list')<Asked, Listing<SellerAd>>
export const sellerAdGetDetail = get('v3/promotion/seller/mobile/adLottery/getDetail')<{ id: Id }, SellerAd>
/** Returns the audit record of a red packet by its `psn`, or of a video ad by its `id`. */
export const sellerAdGetAudit = get('v3/promotion/seller/mobile/adLottery/getAudit')<{ id?: Id; psn?: Id }, SellerAd>
export const sellerAdSave = postJson('v3/promotion/seller/mobile/adLottery/save')<AdBody>
export const sellerAdUpdate = postJson('v3/promotion/seller/mobile/adLottery/update')<AdBody>
export const sellerAdInvalid = get('v3/promotion/seller/mobile/adLottery/invalid')<{ id: Id }>
export const sellerAdDelete = get('v3/promotion/seller/mobile/adLottery/delete')<{ id: Id }>
export const sellerAdAuditDelete = get('v3/promotion/seller/mobile/adLotteryAudit/delete')<{ id: Id }>

export type VisitorRow = Partial<
  Record<
    | `member${'NickName' | 'Name' | 'Mobile'}`
    | 'startTime'
    | 'endTime'
    | 'durationText'
    | 'subscribeTime'
    | 'winTimeStr',
    string
  >
>
export type VisitorFilter = Partial<
  Record<
    | `member${'NickName' | 'Name' | 'Mobile'}`
    | `${'start' | 'subscribe'}Time${'After' | 'Before'}`
    | `winTime${'Begin' | 'End'}`,
    string
  >
>
type AskedVisitors = VisitorFilter & { adLotteryId: Id; current: number }

export const sellerAdBrowseList = get('v3/promotion/seller/mobile/adLottery/browseRecord/list')<
  AskedVisitors,
  Listing<VisitorRow>
>
/** Returns the members who followed the shop, although the path says "winningRecord". */
export const sellerAdFollowerList = get('v3/promotion/seller/mobile/adLottery/winningRecord/list')<
  AskedVisitors,
  Listing<VisitorRow>
>
export const sellerAdWinnerList = get('v3/promotion/seller/mobile/adWinningRecord/list')<
  AskedVisitors,
  Listing<VisitorRow>
>

export const sellerFairList = get('v3/promotion/seller/mobile/promotion/fair/list')<
  { current: number; pageSize: number },
  Listing<{ id: Id; fairName: string }>
>
/** Returns the market days in the months `fairDates`, such as "2025-12,2026-01". */
export const sellerFairAvailableDates = get('v3/promotion/seller/mobile/promotion/fair/availableDates')<
  { id: Id; fairDates: string },
  DayEntry[]
>
