/*
 * Builds the answers that show an after-sale case: its full record, the way of the parcel sent
 * back, and the button beside an order line. Everything is worked out on each call from the stored
 * case, its order and its line, and nothing here writes back to them. Both the record and the
 * button take their state wording from one shared helper, so exchanges read the same in both.
 */
import { cents, HOUR, timeText, yuan } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import type { Order, OrderLine } from '../order/records'
import { casesOf, isOpen, piecesLeft } from './money'
import type { AfterSale } from './records'
import { lineOfCase, mayIntervene, orderOfCase, STATES } from './steps'

/**
 * Takes the state apart from the case because log entries pass their own earlier state. Only a
 * finished exchange differs from the shared table.
 */
const stateText = ({ afsType }: AfterSale, state: number) =>
  afsType === 2 && state === 300 ? '换货完成' : STATES[state]

/** Returns a case for buyer or shop. `isPlatformIntervention`: whether the buyer can ask the platform to decide. */
export function caseRecord(world: World, one: AfterSale) {
  // The fields pulled out by name stay out of `told`, so the spread below cannot leak them in raw
  // form; a new internal field of a case must be added here too.
  const { logs, returnAddress: to, parcel, rulesAt: _rulesAt, intervened: _intervened, ...told } = one
  const order = orderOfCase(world, one)
  const { productId, goodsId, goodsName, productImage, specValues, productShowPrice } = lineOfCase(world, one)
  // The order of the tests matters: 300 wins first, then any open case is pending, and what
  // remains was closed without a refund.
  const moneyState = one.state === 300 ? '已退款' : isOpen(one) ? '待退款' : '未退款'
  return {
    ...told,
    stateValue: stateText(one, one.state),
    returnType: one.afsType === 3 ? 1 : 2,
    returnMoneyAmount: yuan(cents(one.returnMoneyAmount)),
    returnMoneyStateValue: one.afsType === 2 ? '换货' : moneyState,
    returnBalanceAmount: '0.00',
    orderCashbackAmount: yuan(cents(one.orderCashbackAmount)),
    orderAmount: yuan(cents(one.returnMoneyAmount) + cents(one.orderCashbackAmount)),
    replacementNum: one.afsType === 2 ? one.returnNum : 0,
    isPlatformIntervention: Number(mayIntervene(world, one)),
    orderState: order.orderState,
    storeId: order.storeId,
    storeName: storeOf(world, order.storeId)!.storeName,
    giftOrderType: order.giftOrderType,
    giftOrderTypeValue: order.gift ? '礼品订单' : '普通订单',
    giftMemberId: order.gift?.receiveMemberId,
    productId,
    goodsId,
    goodsName,
    productImage,
    specValues,
    productPrice: yuan(cents(productShowPrice)),
    productShowPrice: yuan(cents(productShowPrice)),
    afsAddress: to ? to.areaInfo + to.address : null,
    platformContactPerson: to?.contactName,
    platformContactPhone: to?.telphone,
    storeContactName: to?.contactName,
    storeTelphone: to?.telphone,
    storeAreaInfo: to?.areaInfo,
    storeAddress: to?.address,
    buyerExpressName: parcel?.expressName,
    buyerExpressNumber: parcel?.expressNumber,
    returnLogList: logs.map((log) => ({ ...log, stateValue: stateText(one, log.state) })),
  }
}

/**
 * Hours count from the moment of sending, not from the previous step, and must ascend because the
 * list is never sorted.
 */
const WAY: [hours: number, remark: string][] = [
  [0, '买家已寄出，等待揽收'],
  [1, '村邮站已揽收'],
  [9, '快件已到达县级分拨中心'],
  [20, '快件正在派送给商家'],
]

/** Returns the tracking of the parcel that the buyer sent back, newest entry last. */
export function caseTrace(world: World, one: AfterSale) {
  const { parcel } = one
  const received = one.logs.find(({ state }) => state === 203 || state === 300)?.createTime
  // Steps after the shop's receipt, or still in the future, are dropped. If the shop received the
  // parcel 10 hours after sending, the steps at 0, 1 and 9 hours stay and the one at 20 goes. The
  // times are compared as texts.
  const routeList = (parcel ? WAY : [])
    .map(([hours, remark]) => ({ remark, acceptTime: timeText(parcel!.sentAt + hours * HOUR) }))
    .filter(({ acceptTime }) => acceptTime <= (received ?? timeText()))
  if (parcel && received) routeList.push({ remark: '商家已签收', acceptTime: received })
  return {
    expressName: parcel?.expressName,
    expressNumber: parcel?.expressNumber,
    goodsImage: lineOfCase(world, one).productImage,
    routeList,
  }
}

/** Whether a booking can be refunded: the shop has confirmed it, and it was not used yet. */
export const isRefundable = ({ isVirtualGoods, orderState, confirmed }: Order) =>
  isVirtualGoods === 5 && orderState === 20 && confirmed

/** Returns the state of a line's newest case, and the button that opens this case or a new application. */
export function lineAfterSale(world: World, order: Order, line: OrderLine) {
  const one = casesOf(world, line).at(-1)
  // Ordinary goods qualify in three order states, a booking only through `isRefundable`. Otherwise
  // the button is null.
  const isOffered = ([20, 30, 40].includes(order.orderState) && order.isVirtualGoods === 1) || isRefundable(order)
  const apply = { afsButton: isOffered ? 100 : null, afsButtonValue: '申请售后' }
  if (!one) return { ...apply, afsSn: '' }
  const told = { afsSn: one.afsSn, afsStateValue: stateText(one, one.state) }
  // State 400 does not block a new application, but the old case's number and state are still
  // told.
  if (one.state === 400) return { ...apply, ...told }
  // A finished refund of some pieces leaves the rest open to a new case: with 5 bought and 3 left,
  // the text says 2 were returned. Exchanges skip this branch.
  if (one.state === 300 && one.afsType !== 2 && piecesLeft(world, line)) {
    const afsStateValue = `已退${line.productNum - piecesLeft(world, line)}件`
    return { ...apply, ...told, afsStateValue, afsButtonValue: `${afsStateValue}，再次申请` }
  }
  // Gives 401 for an open return and 402 for a closed one, 403 and 404 for exchanges.
  const afsButton = (one.afsType === 2 ? 403 : 401) + Number(!isOpen(one))
  return { ...told, afsButton, afsButtonValue: told.afsStateValue }
}
