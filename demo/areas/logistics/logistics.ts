/*
 * Decides how an order is delivered and works out its tracking. `usualDelivery` chooses the
 * method, and `tracksOf` turns a delivery into dated entries, taken from a courier's reports or
 * from fixed steps counted from `deliverTime`. `routeOf` and `packagesOf` give these entries the
 * forms that their callers need. Entries are computed on each call and not stored, so tracking
 * without reports grows as the clock moves on.
 */
import { escaped, HOUR, timeOf, timeText } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import type { Delivery, Order } from '../order/records'
import { carriers } from './carriers'

export const ARRIVED = 50

/** Returns how an order is delivered by default: courier, the shop's van, carrier, pickup, or not at all. */
export function usualDelivery(world: World, { storeId, userDeliveryType, isVirtualGoods }: Order): Delivery {
  const store = storeOf(world, storeId)!
  // The order of these tests matters. An order whose `isVirtualGoods` is not 1 needs no delivery,
  // even if its `userDeliveryType` is 2.
  if (isVirtualGoods !== 1 || userDeliveryType === 3) return { logisticStyle: 'no_need_logistics' }
  if (userDeliveryType === 2) return { logisticStyle: 'pick_up_store' }
  if (storeId === 103) return { logisticStyle: 'seller_self', name: '张师傅', telPhone: '13905780033' }
  const expressNumber = world.newSn()
  if (store.isOwnStore) return { logisticStyle: 'platform', expressNumber }
  // The remainder selects one of the first three carriers: store 104 gets 1 + 104 % 3 = 3.
  return { logisticStyle: 'logistics', expressId: 1 + (storeId % 3), expressNumber }
}

/**
 * The id is converted because it may arrive as text. An unknown or missing id gives an empty name.
 */
const carrierOf = ({ expressId }: Delivery) =>
  carriers.find((one) => one.expressId === Number(expressId))?.expressName ?? ''

export const pickupOf = ({ delivery }: Order, orderProductId: number) =>
  delivery?.orderProductList?.find((one) => Number(one.orderProductId) === orderProductId)

type Step = [hours: number, status: number, content: string]

/**
 * The hours count from the dispatch and must ascend, as `tracksOf` keeps this order and treats the
 * last entry as the newest.
 */
const PARCEL: Step[] = [
  [0, 10, '网店已发货，等待揽收'],
  [2, 22, '包裹已揽收，正在发往县转运中心'],
  [9, 40, '已到达转运中心，正在运往<strong>收货地</strong>'],
  [26, 46, '已到达收货地网点，派送员张师傅正在派送，电话13905780033'],
]

export const COURIER: Record<number, string> = {
  10: '已下单，等待骑手接单',
  20: '骑手已接单，正赶往网店',
  22: '骑手已取货',
  30: '骑手已送到，等待确认',
  31: '无人接单，配送已取消',
  40: '骑手正在配送',
  45: '联系不上收货人，货物正在退回',
  [ARRIVED]: '已送达',
  70: '配送单已过期',
}

function stepsOf(order: Order, { logisticStyle, name, telPhone }: Delivery, orderProductId: number): Step[] {
  const place = pickupOf(order, orderProductId)
  // The content of a step may hold markup, like the `<strong>` in `PARCEL`, so the texts built
  // from delivery data are escaped below.
  const where = place ? `：${place.deliveryAreaInfo}${place.deliveryAddress}，电话${place.deliveryPhone}` : ''
  if (logisticStyle === 'pick_up_store') return [[0, 10, escaped(`商品已备好，请到店自提${where}`)]]
  if (logisticStyle === 'seller_self') return [[0, 40, escaped(`网店正在配送，配送人${name}，电话${telPhone}`)]]
  // The styles "platform" and "logistics" both end here, so a courier order also shows the parcel
  // steps as long as it has no reports.
  return logisticStyle === 'no_need_logistics' ? [] : PARCEL
}

/** Returns a line's tracking, oldest entry first. Without reports by a courier, entries appear as time passes. */
export function tracksOf(order: Order, { orderProductId } = order.lines[0]) {
  const { delivery, deliverTime, receiveTime } = order
  if (!delivery) return []
  // An empty list of reports gives no entries, since `??` falls back only if there is no list. The
  // first fixed step is always shown, later ones once their time has come, and none after the
  // receipt. Four hours after dispatch, the steps at 0 and 2 hours appear, but not the one at 9.
  // Times are compared as text, so `timeText` must produce a format that sorts by time.
  const tracks =
    delivery.reports?.map(({ status, time }) => ({
      logisticStatus: status,
      msgTime: time,
      content: COURIER[status] ?? '配送状态已更新',
    })) ??
    stepsOf(order, delivery, orderProductId)
      .map(([hours, logisticStatus, content]) => ({
        logisticStatus,
        msgTime: timeText(timeOf(deliverTime) + hours * HOUR),
        content,
      }))
      .filter(({ msgTime }, at) => !at || msgTime <= (receiveTime || timeText()))
  const content = delivery.logisticStyle === 'pick_up_store' ? '已自提' : '已签收，感谢您的惠顾'
  // The receipt is added as the last entry only if there are others, so an order without logistics
  // keeps an empty tracking after it was received.
  return receiveTime && tracks.length ? [...tracks, { logisticStatus: ARRIVED, msgTime: receiveTime, content }] : tracks
}

/** Returns the tracking as plain text, newest entry first. It is empty if the buyer picks the order up. */
export const routeOf = (order: Order) =>
  (order.userDeliveryType === 2 ? [] : tracksOf(order))
    .map(({ content, msgTime }) => ({ remark: content.replace(/<\/?strong>/g, ''), acceptTime: msgTime }))
    .reverse()

/** Returns an order's packages. Their tracking starts with the newest entry, for pickups with the oldest. */
export function packagesOf(order: Order) {
  const { delivery } = order
  if (!delivery) return []
  // `reverse` changes the array in place. This is possible here because `tracksOf` builds a new
  // array on each call.
  const tracks = (line = order.lines[0]) =>
    delivery.logisticStyle === 'pick_up_store' ? tracksOf(order, line) : tracksOf(order, line).reverse()
  // The status comes from the unreversed list, where the last entry is the newest. It is undefined
  // if there are no entries.
  return [
    {
      logisticStyle: delivery.logisticStyle,
      logisticStatus: tracksOf(order).at(-1)?.logisticStatus,
      logisticsOrderNo: delivery.expressNumber ?? '',
      logisticsCompany: carrierOf(delivery),
      shippingTracks: tracks(),
      goodsInfos: order.lines.map((line) => ({
        goodsName: line.goodsName,
        productImage: line.productImage,
        shippingTracks: tracks(line),
      })),
    },
  ]
}
