/*
 * Keeps each shop's ledger of settlement bills and moves the bills through their states. No timer
 * runs: `ledgerOf` refreshes open bills and advances those that are due whenever someone reads the
 * ledger, so code should reach bills through it. Finished orders enter through `billOrder`, which
 * adds them to the collecting bill in state 10 or issues a new one. The state to show comes from
 * `stateOf`, as an after-sale case can override the stored one.
 */
import type { SettlementBill } from '@/api/system/seller/bill'
import { DAY, refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import { storeOf } from '../../goods/find'
import type { Order } from '../../order/records'
import type { Store } from '../../shop/records'
import { tellSeller } from '../messages/tell'
import { profileOf } from '../settlement/profile'
import { archivedLines, billAmounts, IN_AFTER_SALE, lineOf } from './amounts'
import { payBill } from './flows'
import { billNumber, type Bill, type Ledger } from './records'
import { seededLedger } from './seed'

/**
 * The first entry of `next` is the default move, taken when a bill falls due, so its position
 * matters. State 10 goes to 1 and then to 2, where it waits for a decision.
 */
const STATES: Record<number, { text: string; next: number[] }> = {
  10: { text: '待结算', next: [1, 11, 0] },
  1: { text: '待确认', next: [2, 0] },
  11: { text: '待确认', next: [2, 0] },
  0: { text: '售后中', next: [1] },
  2: { text: '待审核', next: [3, 5] },
  3: { text: '打款中', next: [4] },
  4: { text: '结算完成', next: [] },
  5: { text: '审核不通过', next: [1] },
}

const isOpen = ({ state }: Bill) => [10, 1, 11].includes(state)
const orderOf = (world: World, orderSn: string) => world.orders.find((order) => order.orderSn === orderSn)

/**
 * State 0 is derived, not stored here, so the bill returns to its former state by itself once no
 * order is in after-sale.
 */
export const stateOf = (world: World, bill: Bill) =>
  isOpen(bill) && bill.orders.some(({ orderSn }) => orderOf(world, orderSn)?.orderState === IN_AFTER_SALE)
    ? 0
    : bill.state

export const awaitsShop = (world: World, bill: Bill) => [1, 11].includes(stateOf(world, bill))

export function moveBill(world: World, ledger: Ledger, bill: Bill, state = STATES[bill.state].next[0], remarks = '') {
  // Checks the derived state, so a bill stored as 1 cannot be confirmed while one of its orders is
  // in after-sale: state 0 does not lead to 2.
  if (!STATES[stateOf(world, bill)].next.includes(state)) refuse(255, '账单当前状态不能这样操作')
  if (state === 4) return payBill(world, ledger, bill)
  // Only state 1 starts a new wait, of five days. A `movesAt` of 0 means that the bill stays until
  // someone moves it.
  Object.assign(bill, { state, remarks, movesAt: state === 1 ? Date.now() + 5 * DAY : 0 })
}

/** Makes a shop's first ledger. It has past bills, unless the shop is less than a week old. */
function firstLedger(world: World, storeId: number, fresh?: Order): Ledger {
  // An unknown shop compares as an empty text and so counts as old.
  const isNew = timeText(Date.now() - 7 * DAY) < (storeOf(world, storeId)?.createTime ?? '')
  return isNew ? { storeId, bills: [], flows: [], free: 0 } : seededLedger(world, storeId, fresh)
}

/** Returns a shop's ledger. Before that, updates its open bills: refunds of their orders, and states that are due. */
export function ledgerOf(world: World, storeId: number, fresh?: Order) {
  if (!world.ledgers.some((one) => one.storeId === storeId)) world.ledgers.push(firstLedger(world, storeId, fresh))
  const ledger = world.ledgers.find((one) => one.storeId === storeId)!
  // Later states are left out, which freezes the amounts once the shop has confirmed. Lines
  // without an order in the world, such as archived ones, stay as they are.
  for (const bill of ledger.bills.filter(isOpen)) {
    bill.orders = bill.orders.map((line) => {
      const order = orderOf(world, line.orderSn)
      return order ? lineOf(world, order) : line
    })
    // An after-sale case gives state 0 and holds the move back; it follows on the first read after
    // the case ends. A bill advances one step per read, since state 1 sets a new `movesAt`.
    if (bill.movesAt && bill.movesAt <= Date.now() && stateOf(world, bill)) moveBill(world, ledger, bill)
  }
  return ledger
}

export const ownLedger = ({ world, seller }: Pick<Call, 'world' | 'seller'>) => ledgerOf(world, seller().storeId)

export const billIn = ({ bills }: Ledger, key: 'billId' | 'billSn', id: unknown) =>
  bills.find((bill) => sameId(bill[key], id)) ?? refuse(255, '账单不存在')

export function issueBill(world: World, ledger: Ledger, archived = 0) {
  // The number follows from the count of bills, so removing a bill from a ledger would lead to
  // duplicate numbers.
  const [now, number] = [Date.now(), billNumber(ledger.storeId, ledger.bills.length + 1)]
  const bill: Bill = { ...number, state: 10, from: now - 7 * DAY, to: now, movesAt: now + 2 * DAY, orders: [] }
  bill.orders = archivedLines(bill, archived)
  ledger.bills.unshift(bill)
  tellSeller(world, ledger.storeId, `结算账单${bill.billSn}已生成，请核对。`, { type: 'bill_news', ...number })
  return bill
}

export function billOrder(world: World, order: Order) {
  // Reading the ledger first moves a due bill out of state 10, so the order goes into a new bill
  // rather than one already up for confirmation.
  const ledger = ledgerOf(world, order.storeId, order)
  // An order is billed once, so a repeated call changes nothing.
  if (ledger.bills.some(({ orders }) => orders.some(({ orderSn }) => orderSn === order.orderSn))) return
  const bill = ledger.bills.find(({ state }) => state === 10) ?? issueBill(world, ledger)
  bill.orders.unshift(lineOf(world, order))
  bill.to = Date.now()
}

export function billView(world: World, store: Store, bill: Bill): SettlementBill {
  // Order lines stay out of the view, and the stored state is overwritten below by the derived
  // one.
  const { orders: _, from, to, movesAt, ...facts } = bill
  const { contactName, contactPhone } = profileOf(world, store)
  const state = stateOf(world, bill)
  const due = movesAt ? timeText(movesAt) : null
  return {
    ...facts,
    ...billAmounts(bill),
    ...{ storeId: store.storeId, storeName: store.storeName, contactName, contactPhone, state },
    stateValue: STATES[state].text,
    createTime: timeText(to),
    billEndTime: timeText(to + 2 * DAY),
    startTime: timeText(from),
    endTime: timeText(to),
    ...(state === 10 ? { billConfirmCountdownTime: due } : { billAutoConfirmTime: due }),
    systemNowTime: timeText(),
  }
}
