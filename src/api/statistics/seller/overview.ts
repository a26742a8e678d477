import { get } from '@/api/call'
import type { Amount } from '@/utils/types'

type Summary<Field extends string> = Partial<Record<Field, Amount | null>> | null

export interface PresentData {
  statsTime?: string
  /** Of the period asked for. */
  sellerTodaySummary?: Summary<
    | `order${'Submit' | 'Pay'}${'Num' | 'Amount'}`
    | 'visitorNum'
    | 'viewNum'
    | 'goodsVisitorNum'
    | 'goodsViewNum'
    | 'newGoodsNum'
    | 'salingGoodsNum'
    | 'newMemberNum'
    | 'orderPayAtv'
    | 'orderPayMemberNum'
  >
  sellerSummary?: Summary<'goodsNum' | 'saleGoodsNum' | 'memberNum'>
  unionStoreMemberSummary?: Summary<`union${'' | 'UnRegister' | 'UnOrder' | 'Register' | 'Order'}MemberCount`>
  sellerWaitDeal?: Summary<'deliverOrderNum' | 'orderReturnNum' | 'confirmBillNum' | 'sysLowerGoodsNum'>
}

/** Days as YYYY-MM-DD; both empty for the backend's own period. */
export const mobileOverviewAnalysisPresentData = get('v3/statistics/seller/mobile/overview/analysis/presentData')<
  { startTime: string; endTime: string },
  PresentData
>
