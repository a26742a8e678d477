/*
 * Reads an order's packages for the seller, extending the buyer's package type with sender,
 * receiver and parcel details. Both calls take the same `orderNo`, but only the first returns
 * packages.
 */
import type { SenderRecord } from '@/api/business/seller/orderInfo'
import { get } from '@/api/call'
import type { LogisticsPackage } from '../front/logistics'

export interface DeliveryPackage extends LogisticsPackage {
  /** State of the delivery, as a number or as a string with the number. */
  logisticStatus?: number | string
  deliverInfo?: (SenderRecord & { telMobile?: string }) | null
  receiverInfo?: { name?: string; telMobile?: string; addressAll?: string; detailAddress?: string } | null
  specificationsName?: string
  remark?: string
}

export const mobileLogisticsDetailsGet = get('v3/travel/seller/mobile/logistics/details/get')<
  { orderNo: string },
  { logisticsDetailsPackages: DeliveryPackage[] | null }
>

/**
 * Gives one string instead of a package list; a caller must handle null before showing it.
 */
export const mobileLogisticsDetailsGetLatest = get('v3/travel/seller/mobile/logistics/details/getLatest')<
  { orderNo: string },
  string | null
>
