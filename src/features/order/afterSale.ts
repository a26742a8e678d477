/*
 * Decides from the state of an order and the `afsButton` code of a goods line which after-sale
 * buttons appear and which page they open. Ordinary and gift pages have separate rules for the
 * buttons but share the code lists. The results depend only on the arguments.
 */
import type { Address } from '@/platform/page'
import type { BuyerOrder, OrderProduct } from '@/api/business/front/orderInfo'
import type { Side } from './buttons'
import { gift, isBooking, isByAmount, isGift, state } from './record'

/** Values of `afsButton`: the buyer can apply for an after-sale, view a refund, or view an exchange. */
const APPLY = [100, 200, 300]
/**
 * The order matters: `giftAfterSaleButtons` reads the first entry, 301, on its own.
 */
const VIEW = [301, 401, 402]
const VIEW_EXCHANGE = [403, 404]
const CONFIRMED = 2

/**
 * A completed order (40) needs the seven-day return flag to be 1. Paid and shipped orders do not
 * need it.
 */
const mayApply = ({ orderState }: BuyerOrder, { isSupportSevenDayReturn }: OrderProduct) =>
  [state.PAID, state.SHIPPED].includes(orderState) || (orderState === state.COMPLETED && isSupportSevenDayReturn === 1)

/** Returns which after-sale buttons a goods line shows. */
export function afterSaleButtons(order: BuyerOrder, line: OrderProduct) {
  const code = line.afsButton ?? 0
  // The amount can be a string, so it is converted first: '5.00' hides both buttons, while '0.00'
  // becomes 0 and does not.
  if (!code || Number(order.lotteryAmount)) return { canView: false, canApply: false }
  const isOrdinary = !isByAmount(order) && !isBooking(order) && !isGift(order) && line.isGift === 0
  // There are two ways to be offered an after-sale. A confirmed service ignores the code, so with
  // 301 the buyer can both view and apply. An ordinary line needs a code from `APPLY`.
  const isOffered = (!!line.afterSaleService && line.useState === CONFIRMED) || (isOrdinary && APPLY.includes(code))
  return { canView: [...VIEW, ...VIEW_EXCHANGE].includes(code), canApply: isOffered && mayApply(order, line) }
}

/** Returns the after-sale buttons on the gift pages, where only the receiver can apply. */
export function giftAfterSaleButtons(order: BuyerOrder, line: OrderProduct, side: Side) {
  const { orderState, giftState = 0 } = order
  const code = line.afsButton ?? 0
  // Both ends of the range are included. The flag of the order wins even if it is 0; the flag of
  // the line counts only if the order has none.
  const isReturnableUntil = (last: number) =>
    (order.isSupportSevenDayReturn ?? line.isSupportSevenDayReturn) === 1 && giftState >= gift.PAID && giftState <= last
  // The giver keeps the buttons until the freight is due. The receiver's range ends earlier, at
  // `GIVEN`, but opens again once the gift is complete or the order has moved on.
  const isShown =
    side === 'send'
      ? isReturnableUntil(gift.FREIGHT_DUE) || orderState === state.AFTER_SALE || code === VIEW[0]
      : isReturnableUntil(gift.GIVEN) ||
        (giftState === gift.COMPLETE && orderState === state.PAID) ||
        [state.SHIPPED, state.COMPLETED, state.AFTER_SALE].includes(orderState)
  return {
    canView: isShown && [...VIEW, ...VIEW_EXCHANGE].includes(code),
    canApply: isShown && side === 'receive' && line.isGift === 0 && APPLY.includes(code),
  }
}

export function refundPlace({ orderState }: BuyerOrder, { afsSn, afsButton }: OrderProduct): Address {
  // Codes 403 and 404 open the exchange view, without `orderState`. Other codes, and a missing
  // one, open the refund view.
  const query = VIEW_EXCHANGE.includes(afsButton ?? 0)
    ? { afsSn, sourceType: 'exchange' }
    : { afsSn, sourceType: '', orderState }
  return { path: '/expackage/order/refundDetail', query }
}

/** Returns the page where an after-sale starts. After shipping, the buyer first chooses between refund and return. */
export function applyPlace(order: BuyerOrder, { orderProductId, afterSaleService }: OrderProduct): Address | undefined {
  const { orderSn, orderState, childOrdersVOS } = order
  // Needs at least one child order, because its product list is read without a check.
  const query = {
    orderSn,
    orderProductId,
    sourceType: 'orderDetail',
    orderListLen: childOrdersVOS[0].orderProductListVOList.length,
  }
  // Must come before the check for shipped and completed orders, so that a completed booking with
  // after-sale service skips the choice page.
  if ((afterSaleService && isBooking(order)) || orderState === state.PAID)
    return { path: '/expackage/order/applyRefund', query }
  if (orderState === state.SHIPPED || orderState === state.COMPLETED)
    return { path: '/expackage/order/selectService', query }
  // Orders in other states, such as unpaid ones, have no page to start on, so callers must handle
  // `undefined`.
  return undefined
}
