/*
 * Keeps the places of orders in a cashback queue and pays their rewards from the front. A place is
 * free while `orderSn` is empty, waits while only `receiveTime` is empty, and is rewarded once
 * both are filled. Joining fills the first free place, a refund frees a waiting one, and paying
 * changes the buyer's balance and stamps the time.
 */
import { cents, refuse, sameId, timeText, yuan } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import type { Order } from '../order/records'
import type { CashBackQueue } from '../promotion/records'
import { BALANCE, changeBalance } from '../wallet/balance'
import type { Place } from './records'

const CASH_BACK = 602

export const cashbackOf = (world: World, id: unknown) =>
  world.cashbacks.find(({ promotionId }) => sameId(promotionId, id)) ?? refuse(255, '活动不存在')

/**
 * Builds a new object on each call, because places are changed in place and a shared one would
 * change everywhere at once.
 */
export const vacantPlace = (): Place => ({
  orderSn: '',
  memberId: 0,
  memberName: '',
  amount: 0,
  addTime: '',
  receiveTime: '',
})

export const sumOf = (places: Place[]) => yuan(places.reduce((sum, { amount }) => sum + cents(amount), 0))

const queueOf = (world: World, order: Order) =>
  order.orderType === CASH_BACK
    ? world.cashbacks.find((one) => one.promotionId === order.promotionId)?.queue
    : undefined

/**
 * Without a share, or with a share of 0, the reward is the fixed amount. A share is cut down to
 * whole cents: 19.99 paid at a share of 0.1 gives 1999 * 0.1 = 199.9, so 199 cents or 1.99.
 */
export const rewardOf = ({ share, finalAmount }: CashBackQueue, paid: number | string = 0) =>
  share ? Math.floor(cents(paid) * share) / 100 : finalAmount

/** Gives a paid order the first free place in its queue. */
export function joinQueue(world: World, order: Order, at: number) {
  const queue = queueOf(world, order)
  const activity = queue && world.activities.find((one) => one.promotionId === order.promotionId)
  // The reward rule is read from `activities`, so a cashback that is missing there takes no orders
  // even though it has a queue.
  if (!queue || activity?.promotionType !== CASH_BACK) return
  const { memberId, memberNickName } = memberOf(world, order.memberId)
  // A place freed by a refund is used again before the queue grows, so a later order can stand
  // ahead of earlier ones. If no place is free, the order goes to the end.
  const free = queue.findIndex((place) => !place.orderSn)
  queue[free < 0 ? queue.length : free] = {
    orderSn: order.orderSn,
    memberId,
    memberName: `${memberNickName.slice(0, 1)}**`,
    amount: rewardOf(activity, order.actualPayment),
    addTime: timeText(at),
    receiveTime: '',
  }
}

export function leaveQueue(world: World, order: Order) {
  const place = queueOf(world, order)?.find(({ orderSn }) => orderSn === order.orderSn)
  // A rewarded place stays as it is. A waiting one is emptied but not removed, so the places
  // behind it keep their numbers.
  if (place && !place.receiveTime) Object.assign(place, vacantPlace())
}

export function payNextReward(world: World, promotionId: unknown) {
  const { queue, activityName } = cashbackOf(world, promotionId)
  const place = queue.find(({ orderSn, receiveTime }) => orderSn && !receiveTime) ?? refuse(255, '没有等待奖励的订单')
  const description = `${activityName}奖励，订单号：${place.orderSn}`
  // The balance changes before the time is stamped, so if this step throws, the place goes on
  // waiting.
  changeBalance(world, place.memberId, place.amount, { type: BALANCE.cashBack, description })
  place.receiveTime = timeText()
  // A place can hold an order number that is not in `world.orders`. Its reward is paid all the
  // same.
  const order = world.orders.find(({ orderSn }) => orderSn === place.orderSn)
  if (order) order.cashbackPaid = place.amount
  return place
}

/** Returns an order's place in the queue, for the order's own page. */
export const placesOfOrder = (world: World, order: Order) =>
  (queueOf(world, order) ?? []).flatMap(({ orderSn, amount, receiveTime }, at) =>
    orderSn === order.orderSn
      ? {
          cashbackSate: receiveTime ? 3 : 1,
          cashbackSateValue: receiveTime ? '已免单' : '排队中',
          cashbackNo: `MD${orderSn}`,
          orderCashbackAmount: amount,
          totalCashbackAmount: receiveTime ? amount : 0,
          sort: at + 1,
        }
      : [],
  )
