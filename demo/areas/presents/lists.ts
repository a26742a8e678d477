/*
 * Turns orders into one page of a gift list: keeps the gifts in the wanted states, sorts them
 * newest first and builds each row from the general order row. The amount depends on who asks, the
 * remaining times on the gift's state.
 */
import { paged, type Call } from '../../core'
import { giftStateOf, secondsLeft } from '../order/gifts'
import { originOf } from '../order/own'
import type { Order } from '../order/records'
import { orderRow } from '../order/views'

/** Lists gifts for the app. `filters` maps each value of the request's `state` to gift states. */
export function giftRows(call: Call, orders: Order[], filters: Record<number, number[] | undefined>) {
  // If `filters` has no entry for the requested state, `states` is undefined and gifts in all
  // states are listed.
  const states = filters[Number(call.data.state)]
  const rows = orders
    .filter((order) => order.gift && (!states || states.includes(giftStateOf(order))))
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
    .map((order) => {
      const row = orderRow(call.world, order, originOf(call))
      const { orderSn, storeId, storeName, orderState, giftStateValue, evaluateState, isVirtualGoods } = row
      // Only the countdown of the current state runs: a gift in state 3 gets 0 as its collection
      // time and the seconds left as its redemption time.
      const left = (state: number) => (row.giftState === state ? secondsLeft(order.gift!) : 0)
      return {
        ...row.orderGiftVO,
        ...{ orderSn, storeId, storeName, orderState, giftStateValue, evaluateState, isVirtualGoods },
        // Only the giver sees the amount paid.
        orderAmount: order.memberId !== call.member().memberId ? '' : order.payTime ? row.totalMoney : '0.00',
        orderProductListVOList: row.orderProductListVOList,
        giftCollectionLeaveTime: left(2),
        giftRedemptionLeaveTime: left(3),
      }
    })
  return paged(call, rows)
}
