/*
 * Takes a courier delivery from choosing a parcel size, through its price and payment, to
 * confirming or cancelling it. The `id` of a chosen spec goes into the price call with both
 * addresses. The payment calls are keyed by `osn`, whereas confirming and cancelling use
 * `logisticsOrderNo`.
 */
import { get, post } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

/* Calls for the platform's own courier. */

export interface FreightSpec {
  id: Id
  specName: string
  weight: Amount
  volumeLong: Amount
  volumeWide: Amount
  volumeHigh: Amount
}

type Paying = { osn: string; payMethod: 'wx' }

export const mobileFreightSpecList = get('v3/travel/seller/mobile/freightSpec/list')<void, FreightSpec[]>

export const mobileFreightSpecGetPriceByAddress = post('v3/travel/seller/mobile/freightSpec/getPriceByAddress')<
  { id: Id; destinationAddress: string; startAddress: string },
  { price: Amount }
>

/**
 * Test `deliverCityOpenFlag` and not the result itself, which is an object and so truthy even for
 * a closed city.
 */
export const mobileDisparkCityCheckDisparkCityOpen = get('v3/travel/seller/mobile/disparkCity/checkDisparkCityOpen')<
  { deliverCityCode: string },
  { deliverCityOpenFlag: boolean }
>

/** Starts a payment; `payData` is the QR code as a Base64 image. */
export const mobileDistancePayDoPay = post('v3/travel/seller/mobile/distance/pay/doPay')<
  Paying,
  { remainingPaymentTime: number; needPayAmount: Amount; payData: string }
>

/**
 * Pass the same `osn` as to `mobileDistancePayDoPay`, and read `hadPay` to learn whether the
 * payment went through.
 */
export const mobileDistancePayTravelPayStatus = get('v3/travel/seller/mobile/distance/pay/travelPayStatus', {
  header: { 'Content-Type': 'application/json' },
})<Paying, { hadPay: boolean }>

export const mobileFreightOrderConfirm = post('v3/travel/seller/mobile/freightOrder/confirm')<{
  logisticsOrderNo: string
}>

export const mobileFreightOrderCancel = post('v3/travel/seller/mobile/freightOrder/cancel')<{
  logisticsOrderNo: string
}>
