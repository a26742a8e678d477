/*
 * Turns the codes and fields of an after-sale case into what its pages show: headers, one action,
 * the address, deadlines and notes. `STATES` is the centre: the headers, the red mark and the
 * action are looked up there by state, and a code it lacks gives none of them. The functions keep
 * no state of their own. Codes pass through `Number` before they are compared, so text such as
 * "300" works too.
 */
import type { AfterSaleInfo, CaseGoods, CaseLog, Cashback } from '@/api/business/front/afterSale'
import type { Address } from '@/platform/page'
import { parseTime } from '@/utils/countdown'
import type { Amount, Id } from '@/utils/types'

export const kind = { RETURN: 1, EXCHANGE: 2, REFUND: 3 } as const
const GIFT = 2
const ORDER_IN_AFTER_SALE = 60
const ON_ITS_WAY = 102
const TO_SEND_BACK = 201
const REFUSED_BY_SHOP = 202
const COMPLETED = 300
const REJECTED = 302
const WITHDRAWN = 400

export interface Header {
  icon: string
  title: string
  note?: string | null
  /** What happens at the deadline, such as "自动确认". Headers without it show no countdown. */
  then?: string
}

type CaseAction = 'waybill' | 'again' | 'trace' | 'withdraw'

interface State {
  header: (info: AfterSaleInfo) => Header
  isRed?: boolean
  action?: CaseAction
}

/**
 * An empty remark is returned as it is, without the label, so that callers can drop the note.
 */
const remarked = (remark?: string | null) => remark && `审核备注：${remark}`
/**
 * Builds the header function of a waiting state. Without a title the case's own `stateValue` is
 * shown, as for 203.
 */
const waiting =
  (title?: string, more?: Partial<Header>): State['header'] =>
  ({ stateValue }) => ({ icon: 'clock-o', title: title ?? stateValue, ...more })

/** Whether the case is an exchange without a refund. */
export const isWithoutMoney = ({ afsType, returnMoneyAmount }: AfterSaleInfo) =>
  Number(afsType) === kind.EXCHANGE && !Number(returnMoneyAmount)

const AUDIT: State = { header: waiting('等待商家处理', { then: '自动确认' }), action: 'withdraw' }
const PASSWORD: State = { header: waiting('待商户输入交易密码') }

const STATES: Record<number, State | undefined> = {
  100: AUDIT,
  101: AUDIT,
  [ON_ITS_WAY]: { header: waiting('等待商家收货', { then: '自动确认' }), action: 'trace' },
  200: { header: waiting('等待平台审核退款') },
  [TO_SEND_BACK]: {
    header: waiting(undefined, { note: '请退货并填写物流信息', then: '自动取消退款申请' }),
    action: 'waybill',
  },
  [REFUSED_BY_SHOP]: {
    header: ({ stateValue, storeRemark }) => ({ icon: 'close', title: stateValue, note: remarked(storeRemark) }),
    isRed: true,
    action: 'again',
  },
  203: { header: waiting(), action: 'trace' },
  [COMPLETED]: {
    header: (info) => ({
      icon: 'passed',
      title: isWithoutMoney(info) ? info.stateValue : '退款成功',
      note: info.completeTime,
    }),
    isRed: true,
    action: 'trace',
  },
  [REJECTED]: {
    header({ returnLogList, platformRemark }) {
      // The newest log is the last one. Its remark goes before the remark of the case, and without
      // a log there is no note.
      const last = returnLogList?.at(-1)
      return { icon: 'warning-o', title: last?.stateValue ?? '', note: last && remarked(last.remark || platformRemark) }
    },
    isRed: true,
    action: 'again',
  },
  305: PASSWORD,
  306: PASSWORD,
  [WITHDRAWN]: { header: ({ stateValue }) => ({ icon: 'revoke', title: stateValue }) },
}

/** Returns the headers of a case. If the order is in after-sale, "售后中" replaces "withdrawn" or precedes "rejected". */
export function headersOf(info: AfterSaleInfo): Header[] {
  const state = Number(info.state)
  const own = STATES[state] ? [STATES[state].header(info)] : []
  // Only these states give way to the order's after-sale state. With order state 60, 101 keeps its
  // header alone, 400 is replaced, and 302 follows "售后中".
  const yields = !own.length || state === WITHDRAWN || state === REJECTED
  if (!yields || Number(info.orderState) !== ORDER_IN_AFTER_SALE) return own
  return [{ icon: 'after-sale', title: '售后中' }, ...(state === REJECTED ? own : [])]
}

/**
 * A code missing here counts as open, even if `STATES` does not know it.
 */
const ENDED = [REFUSED_BY_SHOP, COMPLETED, REJECTED, WITHDRAWN]
export const isOpen = ({ state }: Pick<AfterSaleInfo, 'state'>) => !ENDED.includes(Number(state))
export const isOnItsWay = ({ state }: Pick<AfterSaleInfo, 'state'>) => Number(state) === ON_ITS_WAY

export const isRed = ({ state }: AfterSaleInfo) => !!STATES[state]?.isRed

/**
 * Kinds of cases for which an action makes sense. Withdrawing is left out because it does not
 * depend on the kind.
 */
const KINDS_OF: Record<Exclude<CaseAction, 'withdraw'>, number[]> = {
  waybill: [kind.RETURN, kind.EXCHANGE],
  again: [kind.RETURN, kind.REFUND],
  trace: [kind.RETURN],
}

export function actionOf({ state, afsType }: AfterSaleInfo) {
  // State 201 has the action "waybill", but a case of kind 3 is not in its list and gets
  // undefined.
  const action = STATES[state]?.action
  return action && (action === 'withdraw' || KINDS_OF[action].includes(Number(afsType))) ? action : undefined
}

/** Returns what the member may do and see. In a gift case the receiver acts, and only the giver sees the amounts. */
export function viewOf({ giftOrderType, giftMemberId }: AfterSaleInfo, memberId: Id | undefined) {
  if (Number(giftOrderType) !== GIFT) return { amounts: true, actions: true }
  // Check `memberId` first: without a member and a `giftMemberId`, both texts would be "undefined"
  // and match. An unknown member neither acts nor sees amounts.
  const acts = !!memberId && String(memberId) === String(giftMemberId)
  return { amounts: !!memberId && !acts, actions: acts }
}

/**
 * A missing address can also come as the text "null".
 */
export const hasAddress = ({ giftOrderType, showAddress, afsAddress, afsType }: AfterSaleInfo) =>
  (Number(giftOrderType) !== GIFT || Number(showAddress) === 1) &&
  !!afsAddress &&
  afsAddress !== 'null' &&
  KINDS_OF.waybill.includes(Number(afsType))

/** Returns the deadline in milliseconds, without its seconds, or NaN if the text is no date. */
export function deadlineOf(text?: string | null) {
  // The time is optional and defaults to midnight, but a time must have seconds to match.
  // "2024-05-01 12:30" therefore gives NaN.
  const [, day, time = '0:0'] = /^(\d+-\d+-\d+)(?: (\d+:\d+):\d+)?$/.exec(text ?? '') ?? []
  return day ? parseTime(`${day} ${time}`) : NaN
}

export function timeLeftText(ms: number) {
  // Written this way round to catch NaN from `deadlineOf` as well.
  if (!(ms > 0)) return ''
  // For 93,820,000 ms this gives 1 day, 2 hours, 3 minutes and 40 seconds. The seconds are shown
  // only below one hour.
  const [days, hours, minutes, seconds] = [
    ms / 86_400_000,
    (ms / 3_600_000) % 24,
    (ms / 60_000) % 60,
    (ms / 1000) % 60,
  ].map(Math.floor)
  if (days) return ` ${days} 天 ${hours} 小时 ${minutes} 分钟 `
  return hours ? ` ${hours} 小时 ${minutes} 分钟 ` : ` ${minutes} 分钟 ${seconds} 秒`
}

export const cashbackNote = (
  amount: Amount | undefined,
  { orderCashbackAmount, returnBalanceAmount, orderAmount }: Cashback,
) =>
  Number(orderCashbackAmount)
    ? `实际退款金额¥${amount ?? ''}=(账户余额抵扣¥${returnBalanceAmount ?? 0}＋订单金额¥${orderAmount ?? 0})-已返排队奖励金额¥${orderCashbackAmount}`
    : ''

/**
 * Drops whatever is falsy, so a caller can write `condition && text`. This covers the 0 or NaN
 * that `Number(…) &&` leaves behind.
 */
const filled = (...lines: unknown[]) => lines.filter((line): line is string => !!line)

/** Returns the notes below a step of the history. */
export function stepNotes(info: AfterSaleInfo, { state, remark }: CaseLog, isNewest: boolean) {
  const { storeContactName, storeTelphone, storeAreaInfo, storeAddress } = info
  // At 302 and 306 the remark belongs to the step itself and stays with it. At other steps the
  // remark of the case is shown, and only at the newest.
  const ofPlatform = [REJECTED, 306].includes(Number(state)) ? remark : isNewest && info.platformRemark
  return filled(
    Number(state) === TO_SEND_BACK &&
      storeAreaInfo &&
      `退货地址：\n${filled(storeContactName, storeTelphone, storeAreaInfo, storeAddress).join(' ')}`,
    Number(state) === REFUSED_BY_SHOP && remarked(remark),
    ofPlatform && `平台审核备注：${ofPlatform}`,
  )
}

export const applicationNotes = (info: AfterSaleInfo, showsAmounts: boolean) =>
  filled(
    showsAmounts && Number(info.returnMoneyAmount) && `退款金额：${info.returnMoneyAmount}`,
    cashbackNote(info.returnMoneyAmount, info),
    Number(info.returnNum) && `申请件数：${info.returnNum}`,
    info.applyReasonContent && `退款原因：${info.applyReasonContent}`,
    info.afsDescription && `问题描述：${info.afsDescription}`,
  )

/** Returns the goods of a case as props for `GoodsLine`. */
export const goodsLine = ({ productImage, goodsName, specValues }: CaseGoods) => ({
  image: productImage,
  name: goodsName,
  specs: specValues,
})

export const goodsPlace = ({ productId, goodsId }: Pick<CaseGoods, 'productId' | 'goodsId'>): Address => ({
  path: '/standard/product/detail',
  query: { productId, goodsId },
})
