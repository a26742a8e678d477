/*
 * Turns an order into label and value pairs for the information cards. The lists are put together
 * by spreading small arrays, so a row that does not apply is an empty array and leaves no gap.
 * Ordinary and gift pages share `row` and `logRows` but set their own conditions, while the
 * cash-backs get one card each. The order passed in is not changed.
 */
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import type { Side } from './buttons'
import { gift, isBooking, isGift, state } from './record'

export interface InfoRow {
  label: string
  value: string
}

const DELIVERIES: Record<number, string> = { 1: '快递物流', 2: '到店自提', 3: '堂食' }
const LOGS: Record<number, string> = {
  10: '创建时间',
  20: '付款时间',
  30: '发货时间',
  40: '完成时间',
  102: '定金支付时间',
}
const PUT_OFF = '会员延长收货'

/**
 * A missing type is looked up as 0, which has no entry, so it gives an empty text like an unknown
 * type.
 */
const getUserDeliveryType = (type?: number) => DELIVERIES[type ?? 0] ?? ''

/** Whether the gift is redeemed (兑换) and nothing remains to be paid. */
export const isGiftExchanged = ({ orderState, giftState }: BuyerOrder) =>
  orderState > state.PAID || (orderState === state.PAID && giftState === gift.COMPLETE)

/**
 * Returns one row or none. Because false, null, undefined and an empty text all drop the row,
 * callers can write a condition directly before the value with `&&`.
 */
const row = (label: string, value: string | undefined | null | false) => (value ? [{ label, value }] : [])

/**
 * `filter` creates a new array, so `reverse` does not reorder the order's own `orderLogs`. A state
 * without an entry in `LOGS`, such as 0, is labelled "取消时间".
 */
const logRows = ({ orderLogs }: BuyerOrder) =>
  (orderLogs ?? [])
    .filter(({ logContent }) => logContent !== PUT_OFF)
    .reverse()
    .map(({ orderStateLog, logTime }) => ({ label: LOGS[orderStateLog] ?? '取消时间', value: logTime }))

/** Returns the rows of the card "订单信息". */
export function infoRows(order: BuyerOrder): InfoRow[] {
  const { orderSn, orderState, userDeliveryType, orderTypeValue, giftOrderTypeValue, invoice, cancelTime } = order
  const isOrdinary = !isGift(order)
  // Bookings show no delivery, and gift orders show it only in states above 10. The delivery and
  // QR code rows are built without `row`, so they stay visible even if their value is empty.
  const hasDelivery = !isBooking(order) && (isOrdinary || orderState > state.TO_PAY) && !!orderTypeValue
  return [
    ...(hasDelivery ? [{ label: '配送方式', value: getUserDeliveryType(userDeliveryType) }] : []),
    ...(Number(order.isQrCodeOrder) ? [{ label: '二维码名称', value: order.qrCodeName ?? '' }] : []),
    ...row('发票', (isOrdinary || isGiftExchanged(order)) && (invoice?.invoiceTitle || '--')),
    ...row('订单分类', isOrdinary ? orderTypeValue : giftOrderTypeValue),
    ...row('订单编号', orderSn),
    ...row('交易流水', order.tradeSn),
    ...row('订单备注', order.orderRemark),
    ...logRows(order),
    ...row('自动关闭时间', orderState === state.TO_PAY && cancelTime),
    ...row('支付方式', order.paymentName),
  ]
}

/** Returns the rows of the card "订单信息" on the gift pages. The receiver does not see the payment. */
export function giftInfoRows(order: BuyerOrder, side: Side): InfoRow[] {
  const { orderTypeValue, userDeliveryType, invoice } = order
  const isGiver = side === 'send'
  // While `giftState` is 2, the rows for delivery, invoice and payment method are left out.
  // Afterwards only delivery type 2 reads "到店自提"; other types, including 3, read "快递物流".
  const isSettled = order.giftState !== gift.GIVEN
  return [
    ...row('配送方式', isSettled && orderTypeValue && DELIVERIES[userDeliveryType === 2 ? 2 : 1]),
    ...row('发票', isSettled && (invoice?.invoiceTitle || '--')),
    ...row('订单分类', orderTypeValue && order.giftOrderTypeValue),
    ...row('订单编号', order.orderSn),
    ...row('交易流水', isGiver && order.tradeSn),
    ...row('订单备注', isGiver && order.orderRemark),
    ...logRows(order),
    ...row('支付方式', isGiver && isSettled && order.paymentName),
    ...row('自动关闭时间：', order.orderState === state.TO_PAY && order.cancelTime),
  ]
}

/**
 * In this state the card has no row for the position in the queue.
 */
const OUT_OF_QUEUE = 3
const NOT_SHOWN = 4

/** Returns a card for each cash-back (排队免单) of the order. Several are numbered by their place in the response. */
export function cashbackCards({ cashbackOrderList }: BuyerOrder): { title: string; rows: InfoRow[] }[] {
  const all = cashbackOrderList ?? []
  // `flatMap` lets a hidden entry return no card, while `at` and `all.length` still count it. With
  // three entries of which the second is hidden, the titles end in 1 and 3.
  return all.flatMap((one, at) => {
    const { cashbackSate, cashbackSateValue, cashbackNo, orderCashbackAmount, totalCashbackAmount, sort } = one
    if (cashbackSate === NOT_SHOWN) return []
    const rows = [
      { label: '免单单号', value: cashbackNo },
      { label: '订单免单金额（元）', value: String(orderCashbackAmount) },
      { label: '已积累免单金额（元）', value: String(totalCashbackAmount) },
      { label: '免单状态', value: cashbackSateValue },
      ...(cashbackSate === OUT_OF_QUEUE ? [] : [{ label: '当前排序', value: sort ? String(sort) : '-' }]),
    ]
    return [{ title: `免单金额${all.length > 1 ? at + 1 : ''}`, rows }]
  })
}
