import type { BuyerOrder, OrderRow } from '@/api/business/front/orderInfo'
import {
  activity,
  EVALUATED,
  gift,
  isBalanceOf,
  isBooking,
  isGift,
  isPhysical,
  isSent,
  PICKUP,
  state,
  type Order,
} from './record'

/** Actions that a buyer can do with an order, with the texts of their buttons. `main` ones are highlighted. */
export const actions = {
  getHotelOrderCode: { text: '核销码', main: true },
  editAddress: { text: '修改地址' },
  lookLogistics: { text: '查看物流' },
  delayedReceipt: { text: '延长收货' },
  confirmReceipt: { text: '确认收货', main: true },
  goEvaluate: { text: '评价', main: true },
  cancelGift2: { text: '退款' },
  cancelGift: { text: '取消赠送' },
  goShare: { text: '赠送', main: true },
  cancelPopup: { text: '取消订单' },
  payExpressFee: { text: '支付运费', main: true },
  goPay: { text: '立即支付', main: true },
  delOrder: { text: '删除订单' },
  exchangeGift: { text: '兑换', main: true },
  repeatPurchase: { text: '再送一份', main: true },
} satisfies Record<string, { text: string; main?: boolean }>

export type Action = keyof typeof actions

/** Offers an action for orders that are in one of these states and meet all conditions. */
interface Rule<O extends Order> {
  run: Action
  in: number[]
  when?: ((order: O) => boolean)[]
}

const { CANCELLED, TO_PAY, PAID, SHIPPED, COMPLETED, CLOSED, AFTER_SALE } = state
const anyState = Object.values(state)

const hasCode = ({ showPeriodCode }: Order) => !!showPeriodCode
const hasNoCode = (order: Order) => !hasCode(order)
const isEvaluated = ({ evaluateState }: Order) => evaluateState === EVALUATED
const isNotEvaluated = (order: Order) => !isEvaluated(order)
const isNotBooking = (order: Order) => !isBooking(order)
const isNotPickup = ({ userDeliveryType }: Order) => userDeliveryType !== PICKUP
const hasLeft = ({ deliverTime }: Order) => !!deliverTime
const isNotDelayed = ({ delayDays }: BuyerOrder) => !delayDays
const giftIs =
  (...states: number[]) =>
  ({ giftState }: Order) =>
    states.includes(giftState ?? 0)

const isPayableInList = (order: OrderRow) =>
  !(isBalanceOf(order, activity.LADDER) && Number(order.depositRemainTime) > 0) &&
  !(isBalanceOf(order, activity.PRESALE) && Number(order.remainEndTime) > 0)

const isPayableInDetail = (order: BuyerOrder) => {
  const { presellInfo, ladderGroupDetailInfo } = order
  const isBalanceMade = !(isBalanceOf(order, activity.LADDER) && Number(ladderGroupDetailInfo?.depositRemainTime) > 0)
  return (
    !!presellInfo?.isStartRemainPay ||
    (isBalanceMade && !(isBalanceOf(order, activity.PRESALE) && Number(presellInfo?.remainEndTime) > 0))
  )
}

// The rules are in the order of the buttons on screen.
const inList: Rule<OrderRow>[] = [
  { run: 'getHotelOrderCode', in: anyState, when: [hasCode] },
  { run: 'editAddress', in: [TO_PAY, PAID], when: [isSent, isNotPickup, hasNoCode] },
  { run: 'lookLogistics', in: [SHIPPED, COMPLETED], when: [isSent, hasNoCode] },
  { run: 'confirmReceipt', in: [SHIPPED] },
  { run: 'goEvaluate', in: [COMPLETED], when: [isNotEvaluated] },
  { run: 'cancelPopup', in: [TO_PAY] },
  { run: 'cancelPopup', in: [PAID], when: [isBooking, hasNoCode] },
  { run: 'goPay', in: [TO_PAY], when: [isPayableInList] },
  { run: 'delOrder', in: [CANCELLED] },
  { run: 'delOrder', in: [COMPLETED], when: [isEvaluated] },
]

const giftInList: Rule<OrderRow>[] = [
  { run: 'lookLogistics', in: [SHIPPED, COMPLETED], when: [isSent] },
  { run: 'cancelGift2', in: [PAID], when: [giftIs(gift.PAID, gift.GIVEN, gift.ACCEPTED, gift.FREIGHT_DUE)] },
  { run: 'goShare', in: [PAID], when: [giftIs(gift.PAID)] },
  { run: 'cancelGift', in: [PAID], when: [giftIs(gift.GIVEN, gift.ACCEPTED)] },
  { run: 'cancelPopup', in: [TO_PAY] },
  { run: 'payExpressFee', in: [PAID], when: [giftIs(gift.FREIGHT_DUE)] },
  { run: 'goPay', in: [TO_PAY] },
]

const codeInDetail: Rule<BuyerOrder>[] = [{ run: 'getHotelOrderCode', in: anyState }]

const inDetail: Rule<BuyerOrder>[] = [
  { run: 'cancelPopup', in: [TO_PAY] },
  { run: 'cancelPopup', in: [PAID], when: [isBooking] },
  { run: 'editAddress', in: [TO_PAY, PAID], when: [isSent, isNotPickup] },
  { run: 'goPay', in: [TO_PAY], when: [isPayableInDetail] },
  { run: 'delayedReceipt', in: [SHIPPED], when: [hasLeft, isPhysical, isNotDelayed] },
  { run: 'lookLogistics', in: [SHIPPED], when: [hasLeft, isNotBooking] },
  { run: 'lookLogistics', in: [COMPLETED], when: [isSent] },
  { run: 'lookLogistics', in: [AFTER_SALE], when: [hasLeft] },
  { run: 'confirmReceipt', in: [SHIPPED], when: [hasLeft] },
  { run: 'goEvaluate', in: [COMPLETED], when: [isNotEvaluated] },
  { run: 'delOrder', in: [CANCELLED, CLOSED] },
]

const giftInDetail: Rule<BuyerOrder>[] = [
  { run: 'lookLogistics', in: [SHIPPED, COMPLETED], when: [isSent] },
  { run: 'cancelGift2', in: [PAID], when: [giftIs(gift.PAID, gift.GIVEN, gift.ACCEPTED, gift.FREIGHT_DUE)] },
  { run: 'cancelGift', in: [PAID], when: [giftIs(gift.GIVEN, gift.ACCEPTED)] },
  { run: 'goShare', in: [PAID], when: [giftIs(gift.PAID)] },
  { run: 'cancelPopup', in: [TO_PAY] },
  { run: 'payExpressFee', in: [PAID], when: [giftIs(gift.FREIGHT_DUE)] },
  { run: 'goPay', in: [TO_PAY] },
  { run: 'repeatPurchase', in: [PAID], when: [giftIs(gift.COMPLETE)] },
]

/** Who views a gift: its giver or its receiver. */
export type Side = 'send' | 'receive'

const inBar = anyState.filter((one) => one !== AFTER_SALE)
const unpaidGift: Rule<BuyerOrder>[] = [
  { run: 'editAddress', in: [TO_PAY], when: [isPhysical] },
  { run: 'cancelPopup', in: [TO_PAY] },
  { run: 'goPay', in: [TO_PAY], when: [isPayableInDetail] },
]
const isSentAgain = giftIs(gift.ACCEPTED, gift.FREIGHT_DUE, gift.COMPLETE)

const inGiftBar: Record<Side, Rule<BuyerOrder>[]> = {
  send: [
    ...unpaidGift,
    { run: 'cancelGift2', in: [PAID], when: [giftIs(gift.PAID, gift.GIVEN, gift.ACCEPTED, gift.FREIGHT_DUE)] },
    { run: 'cancelGift', in: [PAID], when: [giftIs(gift.GIVEN, gift.ACCEPTED)] },
    { run: 'goShare', in: inBar, when: [giftIs(gift.PAID)] },
    { run: 'payExpressFee', in: [PAID], when: [giftIs(gift.FREIGHT_DUE)] },
    { run: 'repeatPurchase', in: inBar, when: [isSentAgain] },
    { run: 'lookLogistics', in: [COMPLETED], when: [isPhysical] },
    { run: 'delOrder', in: [CANCELLED, CLOSED] },
  ],
  receive: [
    ...unpaidGift,
    { run: 'exchangeGift', in: inBar, when: [giftIs(gift.ACCEPTED)] },
    { run: 'goShare', in: inBar, when: [giftIs(gift.PAID)] },
    { run: 'delayedReceipt', in: [SHIPPED], when: [isPhysical, isNotDelayed] },
    { run: 'lookLogistics', in: [SHIPPED, COMPLETED], when: [isPhysical] },
    { run: 'confirmReceipt', in: [SHIPPED] },
    { run: 'goEvaluate', in: [COMPLETED], when: [isNotEvaluated] },
    { run: 'delOrder', in: [CANCELLED, CLOSED] },
  ],
}

const inGiftRow: Record<Side, Rule<OrderRow>[]> = {
  send: [
    { run: 'goShare', in: anyState, when: [giftIs(gift.PAID)] },
    { run: 'repeatPurchase', in: anyState, when: [isSentAgain] },
    { run: 'cancelGift', in: anyState, when: [giftIs(gift.GIVEN, gift.ACCEPTED)] },
  ],
  receive: [
    { run: 'exchangeGift', in: anyState, when: [giftIs(gift.ACCEPTED)] },
    { run: 'goEvaluate', in: [COMPLETED], when: [isNotEvaluated] },
    { run: 'confirmReceipt', in: [SHIPPED] },
    { run: 'lookLogistics', in: [SHIPPED, COMPLETED], when: [isPhysical] },
  ],
}

const offered = <O extends Order>(table: Rule<O>[], order: O) =>
  table
    .filter((rule) => rule.in.includes(order.orderState) && (rule.when ?? []).every((holds) => holds(order)))
    .map(({ run }) => run)

/** Value of `state` in the order list: the order has no buttons. */
const NO_BUTTONS = 9

export function listButtons(order: OrderRow): Action[] {
  if (isGift(order)) return offered(giftInList, order)
  return order.state === NO_BUTTONS && !hasCode(order) ? [] : offered(inList, order)
}

/** Returns the buttons of the order page. `isPayOver`: the deposit of a ladder group (阶梯团) can no longer be paid. */
export function detailButtons(order: BuyerOrder, isPayOver = false): Action[] {
  if (isGift(order) && order.orderState >= TO_PAY && order.orderState <= COMPLETED) return offered(giftInDetail, order)
  if (hasCode(order)) return offered(codeInDetail, order)
  return offered(inDetail, order).filter((action) => action !== 'goPay' || !isPayOver)
}

export const giftRowButtons = (order: OrderRow, side: Side) => offered(inGiftRow[side], order)

export const giftBarButtons = (order: BuyerOrder, side: Side, isPayOver = false) =>
  offered(inGiftBar[side], order.orderGiftVO ? order : { ...order, giftState: 0 }).filter(
    (action) => action !== 'goPay' || !isPayOver,
  )
