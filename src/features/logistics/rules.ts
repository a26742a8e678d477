/*
 * Turns an order's package into what the page shows: carrier, tracking number, steps, goods and
 * events. The delivery style selects the name and the steps from `styles`, and `stepOf` derives
 * the current position in those steps from the newest event.
 */
import type { LogisticsPackage, ShippingTrack } from '@/api/travel/front/logistics'

interface Style {
  name: string
  steps?: string[]
  /** The parcel has a tracking number. */
  hasWaybill?: boolean
}

/**
 * The type includes undefined because the style comes from the backend as plain text and may not
 * be listed here.
 */
const styles: Record<string, Style | undefined> = {
  platform: { name: '平台配送', steps: ['已发货', '已取货', '配送中', '已签收'], hasWaybill: true },
  logistics: { name: '物流配送', hasWaybill: true },
  seller_self: { name: '商家自配', steps: ['配送中', '已送达'] },
  pick_up_store: { name: '到店自提', steps: ['待自提', '已自提'] },
  no_need_logistics: { name: '无需物流' },
}

export const getLogisticStyle = (style: string) => styles[style]?.name ?? ''

const ARRIVED = 50
const ON_THE_WAY = 2
/**
 * Maps an event's state to an index in the platform's `steps`. States that are not listed fall
 * back to `ON_THE_WAY`.
 */
const PLATFORM_STEPS: Record<number, number | undefined> = { 10: 0, 11: 0, 20: 0, 21: 0, 22: 1, [ARRIVED]: 3 }

/**
 * Accepts numbers and numeric text. Without an event the result is NaN, which matches no state, so
 * an empty list gives the first step, or `ON_THE_WAY` for the platform.
 */
const statusOf = (track: ShippingTrack | undefined) => Number(track?.logisticStatus)

function stepOf(style: string, tracks: ShippingTrack[]) {
  if (style === 'platform') return PLATFORM_STEPS[statusOf(tracks[0])] ?? ON_THE_WAY
  // For a pickup the newest event comes last, for a delivery first.
  return statusOf(style === 'pick_up_store' ? tracks.at(-1) : tracks[0]) === ARRIVED ? 1 : 0
}

/** Returns what the page shows of an order's package. */
export function deliveryOf(parcel: LogisticsPackage) {
  const { logisticStyle, logisticsOrderNo, logisticsCompany, shippingTracks, goodsInfos } = parcel
  const style = styles[logisticStyle]
  const tracks = shippingTracks ?? []
  const goods = goodsInfos ?? []
  return {
    logisticStyle,
    image: goods[0]?.productImage ?? '',
    carrier: logisticStyle === 'logistics' ? logisticsCompany || '--' : getLogisticStyle(logisticStyle),
    hasWaybill: !!style?.hasWaybill,
    waybill: logisticsOrderNo ?? '',
    steps: style?.steps ?? [],
    step: stepOf(logisticStyle, tracks),
    goods: logisticStyle === 'pick_up_store' ? goods : [],
    tracks: !style || logisticStyle === 'no_need_logistics' ? [] : tracks,
  }
}

export type Delivery = ReturnType<typeof deliveryOf>
