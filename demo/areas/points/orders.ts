/*
 * Carries points orders through their states, from unpaid (10) over paid (20) and shipped (30) to
 * completed (40), or to cancelled (0). After creation, each change made here goes through `move`,
 * which sets the state and logs its time. Deadlines, tracking entries and the creation time are
 * worked out from that log, so state and log must change together. Overdue orders are brought up
 * to date when a member's orders are read through `ownPointsOrders`.
 */
import { HOUR, refuse, sameId, timeText, type Ask, type Call } from '../../core'
import type { World } from '../../world'
import type { Address } from '../address/records'
import { notify } from '../notice/notify'
import { pointsProduct, type Exchange } from './exchange'
import { changePoints } from './log'
import type { PointsOrder } from './records'

const TO_PAY_MS = 24 * HOUR
const TO_RECEIVE_MS = 15 * 24 * HOUR

const STATES: Record<number, [text: string, colour: string]> = {
  0: ['已取消', '#6f6f6f'],
  10: ['待付款', '#da1212'],
  20: ['待发货', '#bf4900'],
  30: ['已发货', '#bf4900'],
  40: ['已完成', '#0b7d46'],
}

/**
 * Only builds the record: it neither stores it nor takes points or stock. Cancelling gives both
 * back, so they have to be accounted for elsewhere when an order is made.
 */
export function newPointsOrder(
  world: World,
  memberId: number,
  exchange: Exchange,
  address?: Address,
  at = Date.now(),
): PointsOrder {
  const { goods, product, number, integral, cashAmount } = exchange
  return {
    orderSn: `JF${world.newSn()}`,
    paySn: world.newSn(),
    memberId,
    orderState: 10,
    isVirtualGoods: goods.isVirtualGoods,
    line: {
      goodsId: goods.goodsId,
      goodsName: goods.goodsName,
      productId: product.productId,
      productImage: product.productImage,
      specValues: product.specValues,
      integralPrice: product.integralPrice,
      productNum: number,
      integral,
      cashAmount,
    },
    receiverName: address?.memberName ?? '',
    receiverMobile: address?.telMobile ?? '',
    receiverAddress: address ? address.addressAll + address.detailAddress : '',
    reserves: [],
    logs: [{ orderStateLog: 10, logTime: timeText(at) }],
  }
}

/**
 * Only the money part is paid this way; the points are not in `amount`. The listener for settled
 * payments looks for the purpose "points" and the same `paySn`.
 */
export const paymentFields = ({ paySn, memberId, line }: PointsOrder) => ({
  paySn,
  memberId,
  amount: line.cashAmount,
  purpose: 'points',
  title: '积分订单支付',
})

/** Returns when an order reached a state, in milliseconds; NaN if it never did. */
const reached = ({ logs }: PointsOrder, state: number) =>
  Date.parse(logs.find(({ orderStateLog }) => orderStateLog === state)?.logTime.replace(' ', 'T') ?? '')

/**
 * Puts the new entry first, as `logs` is kept newest first. It doesn't check the present state, so
 * callers must pick an order that is ready for the step.
 */
function move(order: PointsOrder, orderState: number, at = Date.now()) {
  order.orderState = orderState
  order.logs.unshift({ orderStateLog: orderState, logTime: timeText(at) })
}

export const payPointsOrder = (order: PointsOrder, at: number) => move(order, 20, at)
export const receivePointsOrder = (order: PointsOrder) => move(order, 40)

function ship(world: World, order: PointsOrder) {
  move(order, 30)
  notify(world, order.memberId, {
    tplTypeCode: 'order_news',
    tplName: '商品出库提醒',
    msgContent: '您用积分兑换的商品已发货，请留意查收。',
    link: { type: 'order_news', orderType: 'integral_order', orderSn: order.orderSn },
  })
}

/** Cancels an order and gives back its points and stock. */
export function cancelPointsOrder(world: World, order: PointsOrder, reason: string, remark = '') {
  // `integral` covers the whole line, so it isn't multiplied by the number. Cancelling 2 pieces
  // bought for 3000 points adds 2 to the stock, takes 2 from the sales and returns 3000 points.
  const { productId, productNum, integral } = order.line
  move(Object.assign(order, { cancelReasonContent: reason, cancelRemark: remark }), 0)
  // The lookup ignores whether the goods is still for sale, so withdrawn goods get their stock
  // back too.
  const { goods, product } = pointsProduct(world, productId)
  product.productStock += productNum
  goods.sales -= productNum
  // Closing the payment marks it as no longer payable, now that the order is gone.
  for (const payment of world.payments) if (payment.paySn === order.paySn) payment.closed = true
  changePoints(world, order.memberId, integral, {
    typeDesc: '订单取消',
    description: `积分订单${order.orderSn}已取消，退回积分`,
  })
}

const expire = (world: World, order: PointsOrder) =>
  cancelPointsOrder(world, order, '超时未支付', '系统已自动取消，积分已退回')

/** Applies the deadlines that have passed: cancels unpaid orders and receives shipped ones. */
export function keepPointsTime(world: World) {
  // Goes through the orders of all members. If the log has no entry for the state, `reached` gives
  // NaN, the comparison is false and the order stays as it is.
  for (const order of world.pointsOrders) {
    if (order.orderState === 10 && reached(order, 10) + TO_PAY_MS <= Date.now()) expire(world, order)
    // The completion is logged with the time of this call, not with the time when the 15 days
    // ended.
    if (order.orderState === 30 && reached(order, 30) + TO_RECEIVE_MS <= Date.now()) receivePointsOrder(order)
  }
}

const STEPS = {
  ship: { from: 20, run: ship },
  receive: { from: 30, run: (_: World, order: PointsOrder) => receivePointsOrder(order) },
  expire: { from: 10, run: expire },
}

/** Runs a step of a hook on the order `orderSn`, or on all orders that are ready for it. Returns these orders. */
export function stepPointsOrders({ world, data }: Ask, step: keyof typeof STEPS) {
  const { from, run } = STEPS[step]
  // The list is complete before the first step runs, so the state changes in the loop can't affect
  // which orders are chosen.
  const orders = world.pointsOrders.filter(
    ({ orderState, orderSn }) => orderState === from && (!data.orderSn || sameId(orderSn, data.orderSn)),
  )
  for (const order of orders) run(world, order)
  return orders
}

/**
 * Applies the deadlines before filtering, so that callers see an order that has just expired as
 * cancelled.
 */
export function ownPointsOrders({ world, member }: Call) {
  const { memberId } = member()
  keepPointsTime(world)
  return world.pointsOrders.filter((order) => order.memberId === memberId)
}

/**
 * Without `states`, an order in any state will do. An order of another member is refused as if it
 * didn't exist.
 */
export function ownPointsOrder(call: Call, ...states: number[]) {
  const order =
    ownPointsOrders(call).find(({ orderSn }) => sameId(orderSn, call.data.orderSn)) ?? refuse(255, '订单不存在')
  return !states.length || states.includes(order.orderState) ? order : refuse(255, '订单状态已变化，请刷新后再试')
}

export function orderRow({ orderSn, paySn, orderState, isVirtualGoods, line }: PointsOrder) {
  const [orderStateValue, stateTipColor] = STATES[orderState]
  const { integral, cashAmount } = line
  return {
    orderSn,
    paySn,
    orderState,
    orderStateValue,
    stateTipColor,
    isVirtualGoods,
    integral,
    cashAmount,
    orderProductList: [line],
  }
}

/**
 * Hours after shipping at which each entry appears.
 */
const WAY = [
  [0, '积分商城已发货，等待揽收'],
  [2, '包裹已揽收，正在发往县转运中心'],
  [9, '已到达转运中心，正在运往收货地'],
  [26, '已到达收货地网点，派送员正在派送'],
] as const

/** Returns a parcel's tracking entries, oldest first. */
export function routeOf(order: PointsOrder) {
  const [shipped, received] = [reached(order, 30), reached(order, 40)]
  // Only physical goods sent with a carrier have a route. `!shipped` also catches the NaN of an
  // order that was never shipped.
  if (!shipped || order.isVirtualGoods !== 1 || order.isByPerson) return []
  const way: [at: number, remark: string][] = WAY.map(([hours, remark]) => [shipped + hours * HOUR, remark])
  // Ten hours after shipping, the entries for 0, 2 and 9 hours show and the one for 26 doesn't.
  // Receipt stops the route: if the parcel is received after 20 hours, the last entry is the
  // receipt.
  const gone = way.filter(([at]) => at <= (received || Date.now()))
  if (received) gone.push([received, '已签收，感谢您的惠顾'])
  return gone.map(([at, remark]) => ({ acceptTime: timeText(at), remark }))
}

export function orderDetail(order: PointsOrder) {
  const { receiverName, receiverMobile, receiverAddress, cancelReasonContent, cancelRemark } = order
  return {
    ...orderRow(order),
    ...{ receiverName, receiverMobile, receiverAddress, cancelReasonContent, cancelRemark },
    createTime: timeText(reached(order, 10)),
    autoReceiveTime: order.orderState === 30 ? timeText(reached(order, 30) + TO_RECEIVE_MS) : '',
    orderLogList: order.logs,
    orderReserveList: order.reserves,
    routeList: routeOf(order).reverse(),
    servicePhone: order.isVirtualGoods === 1 ? '0578-8012300' : '',
  }
}
