/*
 * Answers a promoter's requests for the orders that earned them commission and for the total of
 * their earnings. The list takes the caller's earnings from `earningsOf`, keeps those of the
 * wanted period and commission state, and builds both the rows and the summary figures from that
 * one filtered set. The total skips these filters.
 */
import type * as calls from '@/api/spreader/front/spreaderOrderInfo'
import { memberOf } from '../../../areas/account/find'
import { COMMISSION_STATES, earningsOf, figuresOf, totalOf } from '../../../areas/promoter/commission'
import { invitedBy, ownPromoter } from '../../../areas/promoter/promoters'
import { paged, sameId, timeText, type Answers } from '../../../core'

const ORDER_STATES: Record<number, string> = {
  0: '已取消',
  20: '待发货',
  30: '待收货',
  40: '已完成',
  50: '已关闭',
  60: '售后中',
}

/** Returns the start of all times in a period, such as "2024-05": 1 today, 2 yesterday, 3 this month, 4 last month. */
function prefixOf(timeState?: string) {
  const now = new Date()
  // A day number of zero or below rolls back into the month before, so on 1 May `day(1)` gives 30
  // April.
  const day = (back: number) => timeText(new Date(now.getFullYear(), now.getMonth(), now.getDate() - back)).slice(0, 10)
  // On 15 May, `day(15)` asks for day 0 of May, which is 30 April, and the cut leaves the month. A
  // missing or unknown `timeState` gives an empty prefix, which matches any time.
  return [day(0), day(1), day(0).slice(0, 7), day(now.getDate()).slice(0, 7)][Number(timeState) - 1] ?? ''
}

export default {
  'GET v3/spreader/front/spreaderOrderInfo/list': (call) => {
    const { world, data } = call
    const { memberId } = ownPromoter(call)
    const prefix = prefixOf(data.timeState)
    // Compares times as text, which works because they put the year first. A missing time passes
    // only if there is neither a prefix nor a start time.
    const within = (time = '') =>
      time.startsWith(prefix) && time >= (data.startTime ?? '') && (!data.endTime || time <= data.endTime)
    const earnings = earningsOf(world, memberId).filter(
      ({ row, order }) =>
        within(order.createTime) && (!data.commissionState || sameId(row.commissionState, data.commissionState)),
    )
    const rows = earnings.map(({ row, order, level, commission }) => {
      const buyer = memberOf(world, order.memberId)
      return {
        orderSn: order.orderSn,
        orderStateValue: ORDER_STATES[order.orderState],
        memberAvatar: buyer.memberAvatar,
        memberName: buyer.memberNickName,
        commission: commission.toFixed(2),
        orderAmount: order.actualPayment.toFixed(2),
        commissionState: row.commissionState,
        commissionStateValue: COMMISSION_STATES[row.commissionState],
        createTime: order.createTime,
        spreaderOrderType: level,
      }
    })
    // The figures cover the filtered earnings of all pages, not just the page returned. The number
    // of invited promoters follows the period but not the commission state.
    return {
      spreaderOrderInfoVOList: paged(call, rows).list,
      ...figuresOf(earnings),
      inviteNewSpreaderNum: invitedBy(world, memberId).filter((one) => within(one.spreaderBindTime)).length,
    }
  },
  'GET v3/spreader/front/spreaderOrderInfo/sumCommission': (call) =>
    totalOf(earningsOf(call.world, ownPromoter(call).memberId)).toFixed(2),
} satisfies Answers<typeof calls>
