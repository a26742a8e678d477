import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface IntegralOrderLine {
  productId: Id
  goodsId: Id
  productImage: string
  goodsName: string
  specValues?: string | null
  productNum: number
  /** Points per piece. */
  integralPrice: Amount
  /** Points and money of the whole line. */
  integral: Amount
  cashAmount: Amount
}

export interface IntegralOrder {
  orderSn: string
  paySn: string
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 completed. */
  orderState: number
  orderStateValue: string
  stateTipColor?: string
  /** 1: physical goods, which are delivered. */
  isVirtualGoods: number
  integral: Amount
  cashAmount: Amount
  orderProductList: IntegralOrderLine[]
}

interface RouteEntry {
  remark: string
  acceptTime: string
}

export interface IntegralOrderDetail extends IntegralOrder {
  createTime: string
  autoReceiveTime?: string | null
  cancelReasonContent?: string | null
  cancelRemark?: string | null
  /** Newest entry first, in this list and in `routeList`. */
  orderLogList?: { orderStateLog: number; logTime: string }[] | null
  routeList?: RouteEntry[] | null
  orderReserveList?: { reserveName: string; reserveValue?: string | null }[] | null
  receiverName?: string
  receiverMobile?: string
  receiverAddress?: string
  servicePhone?: string | null
}

export interface IntegralTrace {
  goodsImage?: string
  /** 1: `expressName` and `expressNumber` are the name and phone of a courier, not a company and a waybill. */
  type?: number
  expressName?: string | null
  expressNumber?: string | null
  /** Oldest entry first. */
  routeList?: RouteEntry[] | null
}

/** Loads the number of the member's points orders. */
export const integralOrderOrderCount = get('v3/integral/front/integral/order/orderCount')<void, number>

export const integralOrderList = get('v3/integral/front/integral/order/list')<
  Paging & { state?: ''; orderState?: number },
  Listing<IntegralOrder>
>

export const integralOrderDetail = post('v3/integral/front/integral/order/detail')<
  { orderSn: string },
  IntegralOrderDetail
>

export const integralOrderGetTrace = get('v3/integral/front/integral/order/getTrace')<
  { orderSn: string },
  IntegralTrace
>
