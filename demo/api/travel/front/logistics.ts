/*
 * Answers a member's request for the parcels of one order, found if the member either owns the
 * order or is recorded as its gift's receiver, and otherwise refused with 255.
 */
import type * as calls from '@/api/travel/front/logistics'
import { packagesOf } from '../../../areas/logistics/logistics'
import { refuse, sameId, type Answers } from '../../../core'

export default {
  'GET v3/travel/front/logistics/details/get': ({ world, data, member }) => {
    const { memberId } = member()
    const order =
      world.orders.find(
        (one) => [one.memberId, one.gift?.receiveMemberId].includes(memberId) && sameId(one.orderSn, data.orderNo),
      ) ?? refuse(255, '订单不存在')
    return { logisticsDetailsPackages: packagesOf(order) }
  },
} satisfies Answers<typeof calls>
