import type { World } from '../../../world'
import type { Order } from '../../order/records'
import type { UnitMember } from '../../shop/records'
import { DAY, timeText } from '../../../core'
import { archivedLines, IN_AFTER_SALE, lineOf } from './amounts'
import { addFlow, feesOf, payBill } from './flows'
import { BILL_TO_CONFIRM, billNumber, type Bill, type Ledger } from './records'

export const UNION_SHOP = 114
const WEEK = 7 * DAY
/** States of the seeded bills: one bill a week, newest first. */
const BILL_STATES = [10, 1, 11, 2, 3, 5, 0, 4, 4, 4, 4, 4]
/** Earlier withdrawals, oldest first: yuan, state and way (see `STATES` and `WAYS` in flows.ts). */
const WITHDRAWALS = [
  [200, 8, 1],
  [100, 2, 2],
  [500, 3, 1],
  [80, 2, 3],
  [150, 8, 4],
  [60, 9, 1],
  [120, 7, 4],
  [50, 6, 2],
  [90, 5, 4],
  [70, 4, 4],
]

/** Seeds bills and flows of a shop. Leaves out `fresh`, an order just received: the caller adds it to a bill. */
export function seededLedger(world: World, storeId: number, fresh?: Order): Ledger {
  const now = Date.now()
  const bills = BILL_STATES.map((state, at): Bill => {
    const count = BILL_STATES.length - at
    const bill = { ...billNumber(storeId, count), state, from: now - (at + 1) * WEEK, to: now - at * WEEK }
    const orders = archivedLines(bill, count === 1 ? 1 : 3 + (at % 3), count === BILL_TO_CONFIRM)
    return { ...bill, orders, movesAt: at < 2 ? now + (2 + 3 * at) * DAY : 0 }
  })
  for (const order of world.orders) {
    if (order.storeId !== storeId || !order.receiveTime || order === fresh) continue
    // All orders in after-sale go into one bill, because such an order blocks its bill.
    const bill = bills.find(({ from, state }) =>
      order.orderState === IN_AFTER_SALE ? state === 0 : timeText(from) <= order.receiveTime,
    )
    bill?.orders.unshift(lineOf(world, order))
  }
  bills[5].remarks = '结算账号的户名与网店主体不一致，请核对。'
  Object.assign(bills[7], { paymentRemark: '已转入存管账户', paymentEvidence: '/img/register/lisence.png' })

  const ledger: Ledger = { storeId, bills, flows: [], free: 0 }
  for (const [at, amount] of [500, 300, 1000].entries())
    addFlow(world, ledger, 2, amount * 100, { withdrawState: 2 }, now - (90 - at) * DAY)
  for (const bill of bills.filter(({ state }) => state === 4).reverse()) payBill(world, ledger, bill, bill.to + 3 * DAY)
  for (const [at, amount] of [20, 15, 8].entries()) addFlow(world, ledger, 4, -amount * 100, {}, now - (44 - at) * DAY)
  for (const [at, [amount, withdrawState, flowType]] of WITHDRAWALS.entries()) {
    const auditRemark = withdrawState === 3 ? '收款账户信息有误，款项已退回余额' : ''
    addFlow(
      world,
      ledger,
      3,
      -amount * 100,
      { ...feesOf(amount * 100), withdrawState, flowType, auditRemark },
      now - (38 - 4 * at) * DAY,
    )
  }
  return ledger
}

const STAFF = [
  '周丽华 办公室主任',
  '吴建民 工会主席',
  '刘小满 出纳',
  '徐亮 科员',
  '潘文英 人事专员',
  '蓝志强 司机',
  '何美娟 档案员',
  '钟伟 副主任',
  '毛雪芬 食堂管理员',
]

/** Unit members (单位会员) of the union shop. The first four also have an account in the mall, with orders. */
export const makeStaff = (): UnitMember[] =>
  STAFF.map((person, at) => {
    const [trueName, duties] = person.split(' ')
    const mobile = at < 4 ? `1370000190${at + 1}` : `1375780031${at}`
    return {
      id: 6721 + at,
      storeId: UNION_SHOP,
      trueName,
      mobile,
      duties,
      createTime: timeText(Date.now() - (80 + at) * DAY),
    }
  })
