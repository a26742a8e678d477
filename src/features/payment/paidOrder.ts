import { orderInfoList, type OrderRow } from '@/api/business/front/orderInfo'
import { stage, state } from '@/features/order/record'
import { rowsOf } from '@/utils/request'

const ENDED = [state.CANCELLED, state.CLOSED]

/**
 * The order, gift or not, that a number from outside means: a bank may name the payment, the order, or several that were
 * submitted together. None if it is not among the newest, or has ended.
 */
export async function orderOf(sn: string, kinds = [1, 2]) {
  const asked = kinds.map((giftOrderType) =>
    rowsOf(orderInfoList({ current: 1, pageSize: 50, time: 0, giftOrderType })),
  )
  const newest = (await Promise.all(asked)).flat()
  const [first] = sn.split(',')
  return newest.find((one) => [one.paySn, one.orderSn, one.parentSn].includes(first) && !ENDED.includes(one.orderState))
}

/** With its deposit paid an order is still to pay, and waits for its balance. */
export const isDepositPaid = ({ orderSubState }: OrderRow) => orderSubState === stage.BALANCE

/** For `usePayment` of an order: its record tells whether it was paid, when nothing is due any more. */
export const paidOrder = (paySn: () => string, isGift: boolean, isBalance = false) => {
  const giftOrderType = isGift ? 2 : 1
  return {
    records: { path: '/expackage/order/list', query: { giftOrderType } },
    async isPaid() {
      const order = await orderOf(paySn(), [giftOrderType])
      return !!order && (order.orderState !== state.TO_PAY || (!isBalance && isDepositPaid(order)))
    },
  } as const
}
