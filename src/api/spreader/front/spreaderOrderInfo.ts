import { get } from '@/api/call'
import type { Amount } from '@/utils/types'

export interface PromoterOrder {
  orderSn: string
  orderStateValue: string
  memberAvatar?: string
  memberName: string
  commission: Amount
  orderAmount: Amount
  /** 1 not paid out yet, 2 cancelled, 3 paid out. */
  commissionState: number
  commissionStateValue: string
  createTime: string
  /** 1: the promoter invited the buyer; otherwise a member invited by the promoter did. */
  spreaderOrderType: number
}

export interface PromoterOrders {
  spreaderOrderInfoVOList?: PromoterOrder[] | null
  income?: Amount | null
  expectIncome?: Amount | null
  spreaderOrderNum?: number | null
  inviteNewSpreaderNum?: number | null
}

/** Returns all orders on one page. `timeState`: 1 today, 2 yesterday, 3 this month, 4 last month. */
export const spreaderOrderInfoList = get('v3/spreader/front/spreaderOrderInfo/list')<
  { current: 1; pageSize: 10000; commissionState?: number; timeState?: number; startTime?: string; endTime?: string },
  PromoterOrders
>

export const spreaderOrderInfoSumCommission = get('v3/spreader/front/spreaderOrderInfo/sumCommission')<void, Amount>
