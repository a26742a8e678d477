/*
 * Answers a shop's requests about the shipping of one of its orders: all parcels with sender and
 * receiver details, or just the remark of the first route entry, which is an empty string when
 * there is no route.
 */
import type * as calls from '@/api/travel/seller/logistics'
import { packagesOf, routeOf } from '../../../areas/logistics/logistics'
import { shopOrder } from '../../../areas/seller/orders/own'
import type { Answers } from '../../../core'

export default {
  'GET v3/travel/seller/mobile/logistics/details/get': (call) => {
    const order = shopOrder(call, call.data.orderNo)
    // Delivery and address belong to the order, so every parcel repeats the same ones. An order
    // without either still lists its parcels, with those details left undefined.
    const { delivery, address } = order
    return {
      logisticsDetailsPackages: packagesOf(order).map((parcel) => ({
        ...parcel,
        // Carriers' parcels need no confirmation by the shop: they are on their way (40) or received (50).
        ...(parcel.logisticStyle === 'logistics' && { logisticStatus: order.receiveTime ? 50 : 40 }),
        deliverInfo: delivery,
        receiverInfo: address && { ...address, name: address.memberName },
        specificationsName: delivery?.specificationsName,
        remark: delivery?.remark,
      })),
    }
  },
  'GET v3/travel/seller/mobile/logistics/details/getLatest': (call) =>
    routeOf(shopOrder(call, call.data.orderNo))[0]?.remark ?? '',
} satisfies Answers<typeof calls>
