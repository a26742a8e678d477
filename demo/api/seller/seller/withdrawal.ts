/*
 * Shows what a shop has earned and lets it withdraw. The money routes start from the calling
 * shop's ledger with its bills, flows and free amount, and withdrawing also needs the depository
 * record. The ledger counts in cents, so getAmount divides by 100 on the way out and a sent amount
 * passes through cents on the way in.
 */
import type * as calls from '@/api/seller/seller/withdrawal'
import { balanceCents, heldFlows, settleCents } from '../../../areas/seller/money/amounts'
import { ownLedger } from '../../../areas/seller/money/bills'
import { ownDepository, signing } from '../../../areas/seller/money/depository'
import { flowsBy, spreadsheetOf, withdraw, withdrawDetail } from '../../../areas/seller/money/flows'
import { cents, paged, refuse, sameId, type Answers, type Routes } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/vendor/getAmount': (call) => {
    const ledger = ownLedger(call)
    // Bills in state 4 are left out. The others are added up in cents and divided once at the end,
    // which avoids adding up decimal fractions: 10010 and 20 make 10030, sent as 100.3.
    const unpaid = ledger.bills.filter(({ state }) => state !== 4).reduce((all, bill) => all + settleCents(bill), 0)
    return { allAmount: balanceCents(ledger) / 100, canBillAmount: unpaid / 100, canWithdrawAmount: ledger.free / 100 }
  },
  'GET v3/seller/seller/mobile/vendor/withdrawDetail': (call) => withdrawDetail(ownLedger(call), ownDepository(call)),
  'GET v3/seller/seller/mobile/vendorWithdrawFlow/list': (call) => paged(call, flowsBy(ownLedger(call), call.data)),
  'GET v3/seller/seller/mobile/vendorWithdrawFlow/detail': (call) =>
    ownLedger(call).flows.find(({ id }) => sameId(id, call.data.id)) ?? refuse(255, '流水不存在'),
  'POST v3/seller/seller/mobile/vendorWithdrawFlow/addLcg': (call) =>
    withdraw(call.world, ownLedger(call), ownDepository(call), cents(call.data.businessAmount)),
  'GET v3/seller/seller/mobile/vendorWithdrawFlow/checkEditLcgSeller': (call) => ({
    checkStatus: Number(heldFlows(ownLedger(call)).length > 0),
  }),
  'GET v3/seller/seller/mobile/lcgWithdraw/withdrawAuthStatus': (call) => ({ status: ownDepository(call).authStatus }),
  'POST v3/seller/seller/mobile/lcgWithdraw/withdrawAuth': signing('300012'),
} satisfies Answers<typeof calls>

/**
 * Checked against Routes instead of the typed calls. The export selects with the same flowsBy as
 * the list route but skips the paging, so it holds all the flows selected.
 */
export const untyped = {
  'GET v3/seller/seller/mobile/vendorWithdrawFlow/export': (call) => spreadsheetOf(flowsBy(ownLedger(call), call.data)),
} satisfies Routes
