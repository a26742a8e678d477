import { get } from '@/api/call'

/** Entry of a delivery's tracking history. */
export interface ShippingTrack {
  /** State of the delivery, as a number or as a string with the number. */
  logisticStatus: number | string
  msgTime: string
  /** HTML. */
  content: string
  allographImgPaths?: string[] | null
}

export interface LogisticsPackage {
  /** "platform", "logistics", "seller_self", "pick_up_store" or "no_need_logistics". */
  logisticStyle: string
  logisticsOrderNo?: string | null
  logisticsCompany?: string | null
  shippingTracks?: ShippingTrack[] | null
  goodsInfos?: { goodsName: string; productImage: string; shippingTracks?: ShippingTrack[] | null }[] | null
}

export const logisticsDetailsGet = get('v3/travel/front/logistics/details/get')<
  { orderNo: string },
  { logisticsDetailsPackages: LogisticsPackage[] | null }
>
