/*
 * Keeps a shop's withdrawable money in cents on `ledger.free` and lists its movements as flows
 * with amounts in yuan. Bill payments and withdrawals are both booked through `addFlow`, which
 * changes the balance and notes the result on the flow. A withdrawal takes its money out of `free`
 * at once and waits in state 1; `auditWithdrawal` later settles that same flow and, on refusal,
 * puts the money back. The other functions only read: they work out fees and terms, filter flows
 * or export them.
 */
import { createRequire } from 'node:module'
import type { FlowFilter, VendorWithdrawFlow, WithdrawDetail } from '@/api/seller/seller/withdrawal'
import { cents, refuse, timeText, yuan } from '../../../core'
import { addByTime } from '../../../log'
import type { World } from '../../../world'
import { equals, holds } from '../orders/own'
import { balanceCents, heldFlows, settleCents } from './amounts'
import { hasNoAccount, OWN_BANK } from './depository'
import type { Bill, Depository, Ledger } from './records'

/**
 * The position is the code stored on a flow, so entries must keep their order. The same holds for
 * `WAYS` and `STATES`.
 */
const TYPES = ['', '订单结算', '余额充值', '余额提现', '平台扣款']
const WAYS = ['', '银行卡', '支付宝', '微信', '存管账户']
const STATES = [
  '',
  '待审核',
  '审核通过',
  '审核不通过',
  '待打款',
  '打款中',
  '银行处理中',
  '待复核',
  '已到账',
  '退汇处理中',
]
const FEES = { feeRate: 0.6, minWithdrawFee: 1, withdrawBankKuaInner: 5, withdrawBankKuaUp: 20 }

/** Books an amount in cents, negative for an expense. A refused withdrawal is listed but changes no balance. */
export function addFlow(
  world: World,
  ledger: Ledger,
  businessType: number,
  amount: number,
  more: Partial<VendorWithdrawFlow> = {},
  at = Date.now(),
) {
  const [id, time, { withdrawState = 0, flowType = 0 }] = [world.newId(), timeText(at), more]
  if (withdrawState !== 3) ledger.free += amount
  // `more` is spread last, so a caller can override the fields set before it. The balance noted is
  // the one at booking, even with an earlier `at`, so backdated flows must be booked oldest first.
  const flow = addByTime(ledger.flows, 'createTime', {
    ...{ id, businessType, withdrawState, businessTime: time, createTime: time, updateTime: time },
    operateType: Number(amount > 0),
    tagType: amount > 0 ? 2 : 1,
    businessTypeValue: TYPES[businessType],
    businessAmount: Math.abs(amount) / 100,
    withdrawStateValue: STATES[withdrawState],
    flowTypeValue: WAYS[flowType],
    canWithdrawAmount: yuan(ledger.free),
    vendorAllAmount: '',
    ...(businessType === 3 && { withdrawSn: `TX2026${id}` }),
    ...more,
  })
  // Set only once the flow is in the list, because the total also counts withdrawals under audit.
  flow.vendorAllAmount = yuan(balanceCents(ledger))
}

export function payBill(world: World, ledger: Ledger, bill: Bill, at = Date.now()) {
  const orderSnList = bill.orders.map(({ orderSn }) => orderSn)
  bill.state = 4
  addFlow(world, ledger, 1, settleCents(bill), { billSn: bill.billSn, orderSn: orderSnList[0], orderSnList }, at)
}

const isAtOtherBank = ({ account }: Depository) => account.bankNm !== OWN_BANK

export const withdrawDetail = (ledger: Ledger, depository: Depository): WithdrawDetail => ({
  ...FEES,
  isEnable: 1,
  isLcg: Number(!hasNoAccount(depository)),
  isKua: Number(isAtOtherBank(depository)),
  bankNm: depository.account.bankNm,
  account4: depository.account.account?.slice(-4),
  canWithdrawAmount: ledger.free / 100,
  withdrawTip: '提现申请将在1至3个工作日内审核。\n审核通过后转入存管账户绑定的银行卡。',
})

/**
 * Takes cents. 5,000 gives 30 by rate, raised to the minimum of 100, so 49 yuan arrive. Another
 * bank adds 5 yuan, or 20 above 1,000,000 yuan; exactly that amount still adds 5.
 */
export function feesOf(amount: number, crossBank = false) {
  const cross = crossBank ? cents(amount > cents(1e6) ? FEES.withdrawBankKuaUp : FEES.withdrawBankKuaInner) : 0
  const fee = Math.max(Math.round((amount * cents(FEES.feeRate)) / 10_000), cents(FEES.minWithdrawFee)) + cross
  return { serviceFee: yuan(fee), arriveAmount: yuan(amount - fee) }
}

export function withdraw(world: World, ledger: Ledger, depository: Depository, amount: number) {
  if (hasNoAccount(depository) || depository.authStatus !== 1) refuse(255, '请先进行提现授权申请')
  if (amount > ledger.free) refuse(255, '剩余可提现金额不足')
  const fees = feesOf(amount, isAtOtherBank(depository))
  // The fee comes out of the amount, not on top of it. The negated test also refuses NaN.
  if (!(Number(fees.arriveAmount) > 0)) refuse(255, '提现金额须大于手续费')
  addFlow(world, ledger, 3, -amount, { ...fees, flowType: 4, withdrawState: 1 })
}

/** Approves the newest waiting withdrawal. With a remark, refuses it and gives the money back. */
export function auditWithdrawal(ledger: Ledger, auditRemark = '') {
  const flow = heldFlows(ledger)[0] ?? refuse(255, '没有待审核的提现')
  const withdrawState = auditRemark ? 3 : 2
  // `addFlow` took the full amount when the withdrawal was requested, so the full amount returns,
  // fee included.
  if (auditRemark) ledger.free += cents(flow.businessAmount)
  Object.assign(flow, { withdrawState, withdrawStateValue: STATES[withdrawState], auditRemark, updateTime: timeText() })
  // Needs the new state from the step before: a refused flow must no longer count as held in the
  // total.
  Object.assign(flow, { canWithdrawAmount: yuan(ledger.free), vendorAllAmount: yuan(balanceCents(ledger)) })
}

/**
 * Compares as text, which works for zero-padded times written from year to second. Both ends are
 * included, and an empty bound is open.
 */
export const within = (time: string, from?: string, to?: string) => (!from || time >= from) && (!to || time <= to)

/**
 * `updateTime` counts as the audit time only from state 2 on. Before that an empty text is
 * compared, which fails any begin bound.
 */
export const flowsBy = ({ flows }: Ledger, asked: FlowFilter) =>
  flows.filter(
    (flow) =>
      (['operateType', 'businessType', 'flowType', 'withdrawState'] as const).every((key) =>
        equals(asked[key], flow[key] ?? 0),
      ) &&
      holds(asked.orderSn, ...(flow.orderSnList ?? [])) &&
      holds(asked.withdrawSn, flow.withdrawSn) &&
      within(flow.businessTime, asked.businessTimeBegin, asked.businessTimeEnd) &&
      within(flow.withdrawState > 1 ? flow.updateTime : '', asked.auditTimeBegin, asked.auditTimeEnd),
  )

interface Workbook {
  addWorksheet(name: string, options: object): { addRows(rows: unknown[][]): unknown }
  xlsx: { writeBuffer(): Promise<ArrayBuffer> }
}

export async function spreadsheetOf(flows: VendorWithdrawFlow[]) {
  // exceljs loads slowly, so it is only loaded when a file is exported.
  const book: Workbook = new (createRequire(import.meta.url)('exceljs').Workbook)()
  // Flows store amounts without a sign, so an expense gets its minus back from `operateType`.
  book
    .addWorksheet('流水账单', { properties: { defaultColWidth: 22 } })
    .addRows([
      ['交易时间', '交易类型', '金额（元）', '状态', '单号'],
      ...flows.map((flow) => [
        flow.businessTime,
        flow.businessTypeValue,
        Number(flow.businessAmount) * (flow.operateType === 1 ? 1 : -1),
        flow.withdrawStateValue,
        flow.withdrawSn ?? flow.billSn ?? '',
      ]),
    ])
  return Buffer.from(await book.xlsx.writeBuffer())
}
