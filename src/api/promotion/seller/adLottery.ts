import { get, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { PrizeCoupon } from './adCoupon'

/** What a shop sets, for a video ad or a red packet. */
export interface AdTerms {
  adName?: string
  coverImage?: string
  videoUrl?: string
  description?: string
  lotteryRequiredPeople?: Id
  startTime?: string
  endTime?: string
  /** A packet's code, 1 in order and 2 at random; an ad's rule in words. */
  lotteryRule?: Id

  couponId?: Id
  watchSecondsRequired?: Id
  sortOrder?: Id

  fairId?: Id
  fairName?: string
  /** "2025-03-01~2025-03-03,2025-03-07" */
  timeStr?: string
  /** 1 cash, 2 goods. */
  redPacketType?: number
  cashAmount?: Amount
  cashPacketCount?: number
  /** 1 as many as packets, 2 as entered. */
  winnerCountType?: number
  winnerCount?: number
  /** 1 equal shares, 2 random ones. */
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
  /** Hours, despite the name. */
  validitySeconds?: number
}

export type DayEntry = string | { date?: string }
type Worded =
  | `${'redPacketType' | 'allocationRule' | 'usageRule'}${'Value' | 'Des'}`
  | `${'status' | 'auditStatus' | 'applicableProductType'}Value`
type Text =
  'usageTimeTypeDes' | 'lotteryRuleText' | 'applicableGoods' | 'goodsName' | 'remarks' | 'createTime' | 'auditTime'
type Count = `${'visitor' | 'follow' | 'win' | 'praise' | 'negative' | `${'good' | 'bad'}${'Comment' | 'Review'}`}Num`

/** An activity, or an audit record with an `id` of its own. */
export interface SellerAd
  extends
    AdTerms,
    Partial<Record<Worded | Text, string>>,
    Partial<Record<Count, number | null>>,
    Partial<Record<'psn' | 'auditPsn' | 'psnId' | 'auditPsnId', Id>>,
    Partial<Record<'timeDateList' | 'timeDates' | 'dateList' | 'fairDates', DayEntry[]>> {
  id: Id
  /** The activity that an audit record changes. */
  adLotteryId?: Id
  /** 1 upcoming, 2 running, 3 ended, 4 invalid. */
  status?: number
  /** 1 waiting, 2 passed, 3 refused, 4 to be sent again. */
  auditStatus?: number
  /** JSON: the auditor's words by part. */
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
/** A packet's by `psn`, an ad's by `id`. */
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
/** The followers, despite its path. */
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
/** `fairDates` are months, "2025-12,2026-01". */
export const sellerFairAvailableDates = get('v3/promotion/seller/mobile/promotion/fair/availableDates')<
  { id: Id; fairDates: string },
  DayEntry[]
>
