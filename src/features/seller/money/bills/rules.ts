/*
 * Collects the tables and decisions for settlement bills: how a state is shown, what a list can be
 * filtered by, how long a countdown runs, and which amounts and columns are listed. The state
 * table also decides whether a bill can be confirmed, and the countdown depends on that answer, so
 * a change to the table's waiting entries reaches all three.
 */
import type { LcgAccount } from '@/api/seller/seller/lcgAccount'
import type { BillFilter, BillOrder, BillTerm, SettlementBill } from '@/api/system/seller/bill'
import type { Tone } from '@/components/controls/types'
import type { FilterField } from '@/components/lists/filters'
import { statusCode } from '@/features/seller/shared/userSts'
import { parseTime } from '@/utils/countdown'

/**
 * The first two are keys in BILL_STATES. NOT_YET has no entry there, so looking it up gives
 * undefined.
 */
export const [PAID, REFUSED, NOT_YET] = [4, 5, 10]

/**
 * States 1 and 11 must share this very object, since isConfirmable compares by reference. An equal
 * copy under either key would make that state unconfirmable.
 */
const toConfirm = { text: '等待网店确认', icon: 'clock', tone: 'orange' } as const
export const BILL_STATES: Record<number, { text: string; icon?: string; tone: Tone } | undefined> = {
  0: { text: '售后中', tone: 'orange' },
  1: toConfirm,
  11: toConfirm,
  2: { text: '等待平台审核', icon: 'clock', tone: 'blue' },
  3: { text: '打款中', icon: 'clock', tone: 'blue' },
  [PAID]: { text: '结算完成', icon: 'checked', tone: 'green' },
  [REFUSED]: { text: '审核不通过', icon: 'clear', tone: 'red' },
}

export const isConfirmable = ({ state }: Pick<SettlementBill, 'state'>) => BILL_STATES[state] === toConfirm

/**
 * A field has either a single `key` or a `period` with the keys for its beginning and end. The
 * option values are strings, and '' stands for all states.
 */
export const BILL_FILTER: FilterField<BillFilter>[] = [
  { label: '结算单号', key: 'billSn' },
  { label: '结算时间', period: ['billEndTimeBegin', 'billEndTimeEnd'] },
  { label: '结算周期', period: ['startTime', 'endTime'] },
  {
    label: '结算状态',
    key: 'state',
    options: [
      { label: '全部', value: '' },
      { label: '待结算', value: '10' },
      { label: '待确认', value: '1' },
      { label: '待审核', value: '2' },
      { label: '审核不通过', value: '5' },
      { label: '售后中', value: '0' },
      // These bills have the state 3, but the backend's filter expects 305.
      { label: '打款中', value: '305' },
      { label: '结算完成', value: '4' },
    ],
  },
]

/** Returns the milliseconds left by the server's clock, or `undefined` for a bill without a countdown. */
export function countTime(
  bill: Pick<SettlementBill, 'state' | 'systemNowTime' | 'billConfirmCountdownTime' | 'billAutoConfirmTime'>,
) {
  // Math.max passes NaN on, so `|| 0` turns an unreadable time into 0. An end five seconds after
  // the server's time gives 5000, and one in the past gives 0.
  const until = (time?: string | null) => Math.max(0, parseTime(time) - parseTime(bill.systemNowTime)) || 0
  // A bill in this state gets a number in any case, while a confirmable bill gets one only if it
  // has an automatic confirmation time.
  if (bill.state === NOT_YET) return until(bill.billConfirmCountdownTime)
  return isConfirmable(bill) && bill.billAutoConfirmTime ? until(bill.billAutoConfirmTime) : undefined
}

/** Whether the depository account allows confirming a bill. Some states only show a message and do not block. */
export const passesDepository = ({ userSts, popState }: LcgAccount) => !Number(popState) && statusCode(userSts) !== '5'

/** The amounts that make up a bill's total, with their signs. */
export const TERMS: [sign: '' | '-' | '+', name: string, field: BillTerm][] = [
  ['', '订单金额', 'orderAmount'],
  ['-', '商品分销价', 'dividePrice'],
  ['-', '平台佣金', 'commission'],
  ['-', '退单金额', 'refundAmount'],
  ['+', '平台墟券', 'platformVoucherAmount'],
  ['+', '积分抵扣劵', 'integralCashAmount'],
  ['-', '定金赔偿金额', 'compensationAmount'],
  ['-', '推手佣金', 'attachCommission'],
  ['-', '第三方平台服务费', 'servicePrice'],
  ['-', '奖励金额', 'orderCashbackAmount'],
  ['+', '平台补贴网店红包金额', 'platformLotteryAmount'],
  ['+', '平台墟币支付金额', 'platformCoinAmount'],
]

/**
 * Pairs each heading with the order field shown under it. The `keyof BillOrder` type makes a
 * misspelt field a type error.
 */
export const ORDER_COLUMNS: [label: string, field: keyof BillOrder][] = [
  ['订单号', 'orderSn'],
  ['商品分销价（元）', 'dividePrice'],
  ['商品零售价（元）', 'productPrice'],
  ['利润（元）', 'profit'],
  ['订单金额（元）', 'orderAmount'],
  ['退单金额（元）', 'refundAmount'],
  ['平台佣金（元）', 'commission'],
  ['平台墟券', 'platformVoucherAmount'],
  ['积分抵扣金额', 'integralCashAmount'],
  ['定金赔偿金额（元）', 'compensationAmount'],
  ['推手佣金（元）', 'attachCommission'],
  ['奖励金额（元）', 'orderCashbackAmount'],
  ['第三方平台服务费（元）', 'servicePrice'],
  ['平台补贴网店红包金额（元）', 'platformLotteryAmount'],
  ['墟币支付金额（元）', 'platformCoinAmount'],
  ['结算金额(元)', 'settleAmount'],
  ['付款方式', 'paymentName'],
  ['下单日期', 'createTime'],
  ['完成日期', 'finishTime'],
]
