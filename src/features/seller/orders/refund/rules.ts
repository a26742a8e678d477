/*
 * Holds the rules for one refund case, all computed from the loaded record. The state and return
 * type select the buttons, each of which names the dialog or the bank page it opens. A decision
 * made in a dialog becomes the request through `verdictOf`, and the remaining functions turn the
 * record into rows of label and value for display.
 */
import type { SellerAfterSale, Verdict } from '@/api/business/seller/afterSale'
import type { Id } from '@/utils/types'
import { when, type Fact } from '../facts'

export type Dialog = 'audit' | 'refusal' | 'receipt' | 'address'
/**
 * A refusal must carry a remark, which may be empty, while an approval may name the address for
 * the return.
 */
export type Decision = { isPass: false; remark: string } | { isPass: true; storeAddressId?: Id }

export const SENT_BACK = 102
const AUDIT = [100, 101]
const PASSWORD = [305, 306]

const BUTTONS: { text: string; opens: Dialog | 'bank'; states: number[]; returnType?: number }[] = [
  { text: '审核', opens: 'audit', states: AUDIT, returnType: 1 },
  { text: '拒绝退款申请', opens: 'refusal', states: [...AUDIT, SENT_BACK], returnType: 2 },
  { text: '已收到货,同意退款', opens: 'receipt', states: [SENT_BACK] },
  { text: '同意退款申请,发送退货地址', opens: 'address', states: AUDIT, returnType: 2 },
  { text: '校验交易密码', opens: 'bank', states: PASSWORD },
]

/**
 * An entry without a return type takes the type of the case as its default and so matches any
 * type. State 102 with type 1 therefore gets only the receipt button, and with type 2 also the
 * refusal.
 */
export const caseButtons = (info: SellerAfterSale) =>
  BUTTONS.filter(
    ({ states, returnType = info.returnType }) => states.includes(info.state) && returnType === info.returnType,
  )

/** Returns the request for a decision. Once the goods are back, it also confirms that they were received. */
export function verdictOf({ afsSn, state }: SellerAfterSale, decision: Decision): Verdict {
  if (state !== SENT_BACK) return { afsSn, ...decision }
  // Spreading `false` adds nothing, so an approval sends just the receipt, without `isPass` or an
  // address. A refusal adds its `isPass: false` and the remark.
  return { afsSn, isReceive: true, ...(!decision.isPass && decision) }
}

/**
 * A cashback amount that is missing, zero or not a number gives an empty string, so the formula
 * appears only if something was deducted.
 */
export const refundFormula = (info: SellerAfterSale) =>
  Number(info.orderCashbackAmount)
    ? `实际退款金额¥${info.returnMoneyAmount}=(账户余额抵扣¥${info.returnBalanceAmount ?? 0}＋订单金额¥${info.orderAmount ?? 0})-已返排队奖励金额¥${info.orderCashbackAmount}`
    : ''

/** Returns the rows above the refund formula, and those below it. */
export const caseRows = (info: SellerAfterSale): Fact[][] => [
  [
    ['订单号：', info.orderSn],
    ['付款方式：', info.paymentCodeValue],
    ['退款编码：', info.afsSn],
    ['退款金额（元）：', info.returnMoneyAmount],
  ],
  [
    ['订单分类：', info.giftOrderTypeValue],
    ['退款类型：', info.returnTypeValue],
    ['退款原因：', info.applyReasonContent],
    ['退款说明：', info.afsDescription],
    ['用户账号：', info.memberName],
    ['申请时间：', info.applyTime],
  ],
]

/**
 * The notes are independent of each other, so a case can have several rows with the same label.
 * For example, state 201 with type 2 and a shop remark shows the waiting note and then the remark.
 */
export function reviewRows(info: SellerAfterSale): Fact[] {
  const { state, returnType, deadline } = info
  const awaitsGoods = state === 201 && returnType === 2
  const intervened = info.isPlatformIntervention === 1
  const remark = info.platformRemark || info.storeRemark
  // These two states have fixed texts; the others show the backend's `stateValue`.
  const ruled: Record<number, string> = { 305: '平台审核通过', 306: '平台审核不通过' }
  const note = (condition: unknown, text?: string) => when<Fact>(condition, ['审核信息：', text])
  return [
    ['审核状态：', awaitsGoods ? '商家已同意退货申请，等待买家退货' : (ruled[state] ?? info.stateValue)],
    ...note(
      awaitsGoods,
      `您已同意本次退货退款申请，等待买家发货，买家需${deadline ?? ''}之前发货,否则退款申请将自动撤销。`,
    ),
    ...note(remark && !intervened, remark),
    ...note(returnType === 1 && state === 100, '收到买家仅退款申请，请尽快处理'),
    ...note(returnType === 2 && state === 101, '收到买家退货退款申请，请尽快处理'),
    ...note((state === 200 || state === 201) && intervened, '用户申请平台介入，平台正在审核'),
    ...when<Fact>(
      state === SENT_BACK,
      ['退货物流公司：', info.buyerExpressName],
      ['退货物流单号：', info.buyerExpressNumber],
    ),
  ]
}
