import { orderInfoList, type OrderRow } from '@/api/business/front/orderInfo'
import { stage, state } from '@/features/order/record'
import { rowsOf } from '@/utils/request'

const ENDED = [state.CANCELLED, state.CLOSED]

/**
 * For `usePayment` of an order: its record tells whether it was paid, when nothing is due any more. With its deposit
 * paid an order waits on for its balance.
 */
export const paidOrder = (paySn: () => string, isGift: boolean, isBalance = false) => {
  const isPaid = ({ orderState, orderSubState }: OrderRow) =>
    orderState === state.TO_PAY ? !isBalance && orderSubState === stage.BALANCE : !ENDED.includes(orderState)
  const giftOrderType = isGift ? 2 : 1
  return {
    records: { path: '/expackage/order/list', query: { giftOrderType } },
    async isPaid() {
      const newest = await rowsOf(orderInfoList({ current: 1, pageSize: 50, time: 0, giftOrderType }))
      return newest.some((order) => order.paySn === paySn() && isPaid(order))
    },
  } as const
}
