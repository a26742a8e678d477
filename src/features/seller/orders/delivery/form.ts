import type { LogisticStyle } from '@/api/business/seller/logistics'
import type { SenderRecord } from '@/api/business/seller/orderInfo'
import type { SellerOrder } from '@/api/business/seller/orderInfo'
import type { Place } from '@/components/region/regionTree'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from '@/utils/countdown'
import type { Amount, Id } from '@/utils/types'
import { DINE_IN, PICK_UP } from '../buttons'

export const isAhead = (moment = 0) => moment > serverNow()

export const PICK_UP_MS = 30 * 60_000
export const ARRIVE_MS = 60 * 60_000

/** Text and codes always describe the same place. */
export type Region = Record<'addressAll' | 'provinceCode' | 'cityCode' | 'districtCode' | 'townCode', string>

export interface DeliveryForm {
  style?: LogisticStyle | null
  expressId?: Id | null
  expressNumber?: string
  contactName?: string
  contactPhone?: string
  ownCourierName?: string
  ownCourierPhone?: string
  /* Fields for the platform's courier. */
  cargoId?: Id | null
  senderName?: string
  senderPhone?: string
  region?: Region
  detailAddress?: string
  payAmount?: Amount
  pickUpAt?: number
  arriveAt?: number
  remark?: string
}

export interface Sources {
  order?: SellerOrder
  /** Whether the order has been sent before, so that its delivery is being changed. */
  isShipped?: boolean
  /** Whether a courier is booked but not paid yet. */
  isBooked?: boolean
  history?: SenderRecord | null
  shop?: { contactName?: string; vendorMobile?: string; areaInfo?: string; companyAddress?: string }
  member?: { contactName?: string; contactPhone?: string }
  defaults?: DeliveryForm
}

export const regionOf = (record?: SenderRecord | null): Region => ({
  addressAll: record?.addressAll ?? '',
  provinceCode: record?.provinceCode ?? '',
  cityCode: record?.cityCode ?? '',
  districtCode: record?.districtCode ?? '',
  townCode: record?.townCode ?? '',
})

export function pickedRegion(places: Place[]) {
  const [provinceCode, cityCode, districtCode, townCode] = places.map(({ code }) => code)
  return regionOf({
    addressAll: places.map(({ name }) => name).join(''),
    provinceCode,
    cityCode,
    districtCode,
    townCode,
  })
}

function fromSender(record: SenderRecord | null | undefined, history: Sources['history']): DeliveryForm {
  if (!record) return {}
  // A recorded booking may lack the region codes. The last delivery has them if its address is the same.
  const isUsualPlace = !record.provinceCode && record.addressAll === history?.addressAll
  return {
    senderName: record.name,
    senderPhone: record.telPhone,
    region: record.addressAll ? regionOf(isUsualPlace ? history : record) : undefined,
    detailAddress: record.detailAddress,
  }
}

const ahead = (time?: string) => (isAhead(parseTime(time)) ? parseTime(time) : undefined)

function fromRecorded(order: SellerOrder, history: Sources['history']): DeliveryForm {
  const booked = order.orderLogisticsDeliverAddress
  return {
    ...fromSender(booked, history),
    payAmount: Number(booked?.payAmount) || undefined,
    pickUpAt: ahead(booked?.expectPickUpTime),
    arriveAt: ahead(booked?.expectArriveTime),
    remark: booked?.remark,
    style: order.logisticStyle as LogisticStyle | undefined,
    expressId: order.expressId,
    expressNumber: order.expressNumber ?? undefined,
    contactName: order.name,
    contactPhone: order.telPhone,
    ownCourierName: order.deliverName || booked?.name,
    ownCourierPhone: order.deliverMobile || booked?.telPhone,
  }
}

const PEOPLE = [
  ['senderName', 'senderPhone'],
  ['contactName', 'contactPhone'],
  ['ownCourierName', 'ownCourierPhone'],
] as const

/** Returns the fields that a source fills in. A name counts only with its phone, so that two people never mix. */
function filledBy(source: DeliveryForm) {
  const own = { ...source }
  for (const [name, phone] of PEOPLE) if (!own[name] || !own[phone]) own[name] = own[phone] = undefined
  return Object.entries(own).filter(([, value]) => value)
}

/** Returns the form's initial values. The priority of the sources counts, not the order in which they load. */
export function mergeSources({ order, isShipped, isBooked, history, shop, member, defaults }: Sources): DeliveryForm {
  const { contactName, vendorMobile, areaInfo, companyAddress } = shop ?? {}
  const strongestFirst: (DeliveryForm | false | undefined)[] = [
    order?.userDeliveryType === DINE_IN && { style: 'no_need_logistics' },
    isShipped && order && fromRecorded(order, history),
    isBooked && { style: 'platform' },
    order?.userDeliveryType === PICK_UP && { style: 'pick_up_store' },
    { ...fromSender(history, history), ownCourierName: history?.name, ownCourierPhone: history?.telPhone },
    fromSender(
      { name: contactName, telPhone: vendorMobile, addressAll: areaInfo, detailAddress: companyAddress },
      null,
    ),
    { contactName, contactPhone: vendorMobile, ownCourierName: contactName, ownCourierPhone: vendorMobile },
    { contactName: member?.contactName, contactPhone: member?.contactPhone },
    defaults,
  ]
  const form: DeliveryForm = Object.fromEntries(strongestFirst.reverse().flatMap((source) => filledBy(source || {})))
  // The courier's booking number is not a carrier's tracking number.
  if (form.style === 'platform') delete form.expressNumber
  return form
}
