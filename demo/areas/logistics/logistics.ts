import { timeText } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import type { Order } from '../order/records'

const HOUR = 3_600_000

/** How a shop brings its orders: platform riders, its own van, or a carrier. */
function styleOf(world: World, { storeId, userDeliveryType, isVirtualGoods }: Order) {
  if (isVirtualGoods !== 1) return 'no_need_logistics'
  if (userDeliveryType === 2) return 'pick_up_store'
  if (storeOf(world, storeId)!.isOwnStore) return 'platform'
  return storeId === 103 ? 'seller_self' : 'logistics'
}

const steps: [hours: number, status: number, content: string][] = [
  [0, 10, '网店已发货，等待揽收'],
  [2, 22, '包裹已揽收，正在发往县转运中心'],
  [9, 40, '已到达转运中心，正在运往<strong>收货地</strong>'],
  [26, 46, '已到达收货地网点，派送员张师傅正在派送，电话13905780033'],
]

/** An order's packages; the newest entry comes first, except in a shop's pickup list. */
export function packagesOf(world: World, order: Order) {
  if (!order.deliverTime) return []
  const sent = Date.parse(order.deliverTime.replace(' ', 'T'))
  const style = styleOf(world, order)
  const isPickup = style === 'pick_up_store'
  const way = isPickup ? [[0, 10, '商品已备好，请到店自提'] as const] : steps
  const tracks = way
    .map(([hours, logisticStatus, content]) => ({ logisticStatus, msgTime: timeText(sent + hours * HOUR), content }))
    .filter((track) => track.msgTime <= (order.receiveTime || timeText()))
  if (order.receiveTime)
    tracks.push({
      logisticStatus: 50,
      msgTime: order.receiveTime,
      content: isPickup ? '已自提' : '已签收，感谢您的惠顾',
    })
  const shippingTracks = isPickup ? tracks : tracks.reverse()
  return [
    {
      logisticStyle: style,
      logisticsOrderNo: order.logisticsNo,
      logisticsCompany: order.logisticsCompany,
      shippingTracks,
      goodsInfos: order.lines.map(({ goodsName, productImage }) => ({ goodsName, productImage, shippingTracks })),
    },
  ]
}
