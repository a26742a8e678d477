import { get, postJson } from '@/api/call'
import type { Id } from '@/utils/types'
import type { OrderProduct, PickupPlace, SenderRecord } from './orderInfo'

export type LogisticStyle = 'platform' | 'seller_self' | 'pick_up_store' | 'logistics' | 'no_need_logistics'

/** `logisticStyle` decides whose name and phones these are: the sender's, a courier's or a contact person's. */
export interface SellerDelivery extends SenderRecord {
  orderSn: string
  logisticStyle: LogisticStyle
  telMobile?: string
  expressId?: Id
  expressNumber?: string
  orderProductList?: (Pick<OrderProduct, 'productId' | 'orderProductId' | 'goodsId'> & PickupPlace)[]
  specificationsId?: Id
  specificationsName?: string
  /** 1: marks a booking as used (核销), and ships nothing. */
  deliverMold?: 1
}

export const mobileLogisticsDeliver = postJson('v3/business/seller/mobile/logistics/deliver')<
  SellerDelivery,
  { logisticsOrderNo: string } | null
>

/** Loads the sender of the shop's last delivery. */
export const mobileLogisticsDeliverHis = get('v3/business/seller/mobile/logistics/deliverHis')<
  { orderSn: string },
  SenderRecord | null
>

export const mobileLogisticsAfsGetTrace = get('v3/business/seller/mobile/logistics/afs/getTrace')<
  { afsSn: string },
  { expressName?: string; expressNumber?: string; routeList?: { remark: string; acceptTime: string }[] | null }
>
