/*
 * Computes the numbers on a shop's home page for a span of dates. `presentData` reads the shop's
 * orders and goods once, then filters these lists by date or state. Visits are made up from
 * followers and dates, and the other traffic numbers are multiples of them. Asking for the figures
 * can change the world, as `ledgerOf` creates a missing ledger and moves bills that are due.
 */
import type { PresentData } from '@/api/statistics/seller/overview'
import { cents, DAY, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import type { Order } from '../../order/records'
import type { Store } from '../../shop/records'
import { shopGoods } from '../goods/states'
import { awaitsShop, ledgerOf } from '../money/bills'
import { rollOf } from '../money/units'
import { shopCases, shopOrders } from '../orders/own'
import { stateOf } from '../orders/views'

/** After-sale states in which the shop has to act. */
const SHOPS_TURN = [100, 101, 102, 305, 306]
const OFF_FOR_VIOLATION = 6

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)
const amountOf = (orders: Order[]) => sum(orders.map((order) => cents(order.actualPayment))) / 100
const buyersOf = (orders: Order[]) => new Set(orders.map((order) => order.memberId))

/** Makes up the number of visitors from the shop's followers and the dates, as visits are not recorded. */
function visitors({ followNumber }: Store, from: string, to: string) {
  const [first, last] = [Date.parse(from) / DAY, Date.parse(to) / DAY]
  // Day numbers count from the epoch, at most 366 of them; a `from` after `to` gives an empty list
  // and so 0 visitors. A day adds 5 to 9 percent of the followers: with 200 followers and a `day *
  // 7 % 5` of 3, that is 200 * 8 / 100 = 16.
  const days = Array.from({ length: Math.min(366, last - first + 1) }, (_, at) => first + at)
  return sum(days.map((day) => Math.round((followNumber * (5 + ((day * 7) % 5))) / 100)))
}

export function presentData(call: Call): PresentData {
  const { world, data } = call
  const store = call.seller()
  const today = timeText().slice(0, 10)
  const [from, to] = [data.startTime || today, data.endTime || today]
  const within = (time: string) => time.slice(0, 10) >= from && time.slice(0, 10) <= to
  const orders = shopOrders(call)
  const goods = shopGoods(call)
  const submitted = orders.filter((order) => within(order.createTime))
  // Goes by the day of payment, whereas `submitted` goes by the day of creation and ignores the
  // state. An order made yesterday and paid today is in today's `paid` alone.
  const paid = orders.filter((order) => order.orderState >= 20 && within(order.payTime))
  // A time on the first day sorts after the bare date, so orders of that day do not count as
  // earlier.
  const earlier = buyersOf(orders.filter((order) => order.createTime < from))
  const visitorNum = visitors(store, from, to)
  // The average payment is per buyer, not per order: one buyer paying 30 and 50 gives 80. Without
  // paid orders it is 0, because the check on `paid.length` avoids 0 / 0.
  return {
    statsTime: today,
    sellerTodaySummary: {
      orderSubmitNum: submitted.length,
      orderPayNum: paid.length,
      orderSubmitAmount: amountOf(submitted),
      orderPayAmount: amountOf(paid),
      visitorNum,
      viewNum: Math.round(visitorNum * 3.4),
      goodsVisitorNum: Math.round(visitorNum * 0.7),
      goodsViewNum: Math.round(visitorNum * 2.1),
      newGoodsNum: goods.filter((one) => within(one.createTime)).length,
      salingGoodsNum: sum(paid.flatMap((order) => order.lines.map((line) => line.productNum))),
      newMemberNum: [...buyersOf(submitted)].filter((memberId) => !earlier.has(memberId)).length,
      orderPayAtv: paid.length && amountOf(paid) / buyersOf(paid).size,
      orderPayMemberNum: buyersOf(paid).size,
    },
    sellerSummary: {
      goodsNum: goods.length,
      saleGoodsNum: goods.filter((one) => one.state === 3).length,
      memberNum: buyersOf(orders).size,
    },
    ...(store.webStoreType === 3 && { unionStoreMemberSummary: unionMembers(world, store) }),
    sellerWaitDeal: {
      deliverOrderNum: orders.filter((order) => stateOf(order) === 20).length,
      orderReturnNum: shopCases(call).filter(({ state }) => SHOPS_TURN.includes(state)).length,
      confirmBillNum: ledgerOf(world, store.storeId).bills.filter((bill) => awaitsShop(world, bill)).length,
      sysLowerGoodsNum: goods.filter((one) => one.state === OFF_FOR_VIOLATION).length,
    },
  }
}

function unionMembers(world: World, { storeId }: Store) {
  const roll = rollOf(world, storeId)
  const all = roll.length
  const registered = roll.filter((unit) => unit.memberName).length
  const ordered = roll.filter((unit) => unit.totalOrderNum).length
  return {
    unionMemberCount: all,
    unionRegisterMemberCount: registered,
    unionUnRegisterMemberCount: all - registered,
    unionOrderMemberCount: ordered,
    unionUnOrderMemberCount: all - ordered,
  }
}
