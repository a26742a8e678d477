import { orderInfoList, type OrderRow } from '@/api/business/front/orderInfo'
import { stage, state } from '@/features/order/record'
import { rowsOf } from '@/utils/request'

const ENDED = [state.CANCELLED, state.CLOSED]

/**
 * Finds an order by its own number, by that of its payment, or by the one that it shares with the orders submitted
 * together with it. Searches only the newest orders, without cancelled and closed ones.
 */
export async function findRecentOrder(sn: string, kinds = [1, 2]) {
  const asked = kinds.map((giftOrderType) =>
    rowsOf(orderInfoList({ current: 1, pageSize: 50, time: 0, giftOrderType })),
  )
  const newest = (await Promise.all(asked)).flat()
  const [first] = sn.split(',')
  return newest.find((one) => [one.paySn, one.orderSn, one.parentSn].includes(first) && !ENDED.includes(one.orderState))
}

/** Whether the deposit is paid, but not the balance. The state of such an order is still "to pay". */
export const isDepositPaid = ({ orderSubState }: OrderRow) => orderSubState === stage.BALANCE

/** Returns options of `usePayment` for orders. `isPaid` tells paid orders from closed ones when nothing is due. */
export const orderLookup = (paySn: () => string, isGift: boolean, isBalance = false) => {
  const giftOrderType = isGift ? 2 : 1
  return {
    records: { path: '/expackage/order/list', query: { giftOrderType } },
    async isPaid() {
      const order = await findRecentOrder(paySn(), [giftOrderType])
      return !!order && (order.orderState !== state.TO_PAY || (!isBalance && isDepositPaid(order)))
    },
  } as const
}
