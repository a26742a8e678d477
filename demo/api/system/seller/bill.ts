/*
 * Lets a seller read and confirm bills and keep the settlement account. Bills come from the
 * caller's own ledger, so an id is looked up only among those. Saving an account without an
 * existing one adds it; passing the own account updates it.
 */
import type * as calls from '@/api/system/seller/bill'
import { latestAudit, ownAccount, saveAccount } from '../../../areas/seller/money/accounts'
import { awaitsShop, billIn, billView, moveBill, ownLedger } from '../../../areas/seller/money/bills'
import { within } from '../../../areas/seller/money/flows'
import { holds } from '../../../areas/seller/orders/own'
import { paged, refuse, say, whole, type Answers } from '../../../core'

/** Filter values that differ from the state of a bill: "待确认" (1) covers two states, "打款中" is sent as 305. */
const ASKED_STATES: Record<string, number[] | undefined> = { 1: [1, 11], 305: [3] }

export default {
  'GET v3/system/seller/mobile/bill/list': (call) => {
    const { state, billSn, billEndTimeBegin, billEndTimeEnd, startTime, endTime } = call.data
    // Builds the views first, so that the filters below compare the state and times that the
    // seller sees.
    const bills = ownLedger(call).bills.map((bill) => billView(call.world, call.seller(), bill))
    // State "1" keeps bills in state 1 or 11, while "2" has no entry and keeps just 2. The last
    // two conditions find overlapping periods: a bill for 1 to 15 May matches a search from 10 to
    // 20 May.
    return paged(
      call,
      bills.filter(
        (bill) =>
          (!state || (ASKED_STATES[state] ?? [Number(state)]).includes(bill.state)) &&
          holds(billSn, bill.billSn) &&
          within(bill.billEndTime, billEndTimeBegin, billEndTimeEnd) &&
          within(bill.endTime, startTime) &&
          within(bill.startTime, undefined, endTime),
      ),
    )
  },
  'GET v3/system/seller/mobile/bill/detail': (call) =>
    billView(call.world, call.seller(), billIn(ownLedger(call), 'billId', call.data.billId)),
  'GET v3/system/seller/bill/billOrderBindList': (call) => ({
    list: whole(call, billIn(ownLedger(call), 'billSn', call.data.billSn).orders),
  }),
  'POST v3/system/seller/mobile/bill/confirm': (call) => {
    const ledger = ownLedger(call)
    const bill = billIn(ledger, 'billId', call.data.billId)
    // Both checks must come before `moveBill`, so a refused bill keeps its state.
    if (!awaitsShop(call.world, bill)) refuse(255, '该账单当前不能确认')
    if (latestAudit(call).popState) refuse(255, '请先完善结算账号信息')
    moveBill(call.world, ledger, bill, 2)
    return say('确认成功')
  },
  'GET v3/system/seller/mobile/billAccountAudit/getLatest': latestAudit,
  'GET v3/system/seller/mobile/bill/account/getDetail': (call) => {
    // The account stores the area as `districtCode`, but the answer calls it `areaCode`.
    const { districtCode, ...account } = ownAccount(call)
    return { ...account, areaCode: districtCode }
  },
  'POST v3/system/seller/mobile/bill/account/add': (call) => saveAccount(call),
  'POST v3/system/seller/mobile/bill/account/update': (call) => saveAccount(call, ownAccount(call)),
} satisfies Answers<typeof calls>
