import type { Call } from '../../../core'
import { applyAfterSaleDeadlines, caseAmong, currentCases, orderOfCase } from '../../afterSale/steps'
import { applyOrderDeadlines } from '../../order/orders'
import { shopRow, shopRows } from '../../shop/own'

function current({ world }: Call) {
  applyAfterSaleDeadlines(world)
  applyOrderDeadlines(world)
  return world.orders
}

/** Returns the shop's orders, newest first, after applying the deadlines that have passed. */
export const shopOrders = (call: Call) =>
  shopRows(call, current(call))
    .reverse()
    .sort((a, b) => b.createTime.localeCompare(a.createTime))

export const shopOrder = (call: Call, orderSn = call.data.orderSn) => shopRow(call, current(call), 'orderSn', orderSn)

export function shopCases(call: Call) {
  const { storeId } = call.seller()
  return currentCases(call.world)
    .filter((one) => orderOfCase(call.world, one).storeId === storeId)
    .sort((a, b) => b.applyTime.localeCompare(a.applyTime))
}

export const shopCase = (call: Call) => caseAmong(shopCases(call), call.data.afsSn)

/** Whether one of the texts contains the filter. An empty filter lets everything pass. */
export const holds = (wanted: string | undefined, ...texts: (string | undefined)[]) =>
  !wanted?.trim() || texts.some((text) => text?.includes(wanted.trim()))

export const equals = (wanted: string | undefined, value: number) => !wanted || Number(wanted) === value
