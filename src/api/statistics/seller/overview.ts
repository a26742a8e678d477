import { get } from '@/api/call'
import type { Amount } from '@/utils/types'

type Summary<Field extends string> = Partial<Record<Field, Amount | null>> | null

export interface PresentData {
  statsTime?: string
  /** Figures of the requested period, despite the name. */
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

/** Returns the shop's figures. Days are YYYY-MM-DD; if both are empty, the backend chooses the period. */
export const mobileOverviewAnalysisPresentData = get('v3/statistics/seller/mobile/overview/analysis/presentData')<
  { startTime: string; endTime: string },
  PresentData
>
