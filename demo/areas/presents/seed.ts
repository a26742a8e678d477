/*
 * Seeds gifts between the owner and a friend by running the ordinary order and payment functions
 * with times in the past. `gift` makes one order and moves it forward to a named step, and
 * `makeGifts` calls it in both directions, so that each account has given and received gifts. The
 * returned order is the one stored in the world, so later changes to it take effect there.
 */
import { cents, HOUR, MINUTE, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { exchangeGift, giftFreight, giveGift, openGift } from '../order/gifts'
import { newOrder } from '../order/newOrder'
import { receiveOrder, refundOrder, shipOrder } from '../order/orders'
import type { Gift, Order } from '../order/records'
import { bought, first } from '../order/seed'
import { openPayment, settle } from '../payment/payment'

export const FRIEND = 1002
/**
 * The sequence matters, because `gift` compares positions: 'opened' runs the steps for paid, given
 * and opened, and stops before 'exchanged'.
 */
const STEPS = ['unpaid', 'paid', 'given', 'opened', 'exchanged', 'complete', 'shipped', 'received'] as const
/**
 * `gift` picks a text by age: 4 % 3 takes the second, 6 % 3 the first. The texts contain HTML
 * breaks and entities.
 */
const WORDS = [
  '自家地头的味道，给你尝尝。<br/>天冷了，记得添衣。',
  '生日快乐！<br>愿你&nbsp;岁岁平安。',
  '谢谢你上回帮忙收稻子，一点心意。',
]

function gift(world: World, giver: number, names: string[], hoursAgo: number, until: (typeof STEPS)[number]) {
  const made = Date.now() - hoursAgo * HOUR
  const receiver = giver === OWNER ? FRIEND : OWNER
  const reaches = (step: typeof until) => STEPS.indexOf(until) >= STEPS.indexOf(step)
  const record: Gift = {
    ...{ giftState: 1, receiveMemberId: 0, giveTime: '', receiveTime: '', exchangeTime: '' },
    coverPath: '/img/cover/honey-pot-cream.svg',
    blessingNotes: WORDS[hoursAgo % WORDS.length],
  }
  const products = names.map((name): [number, number] => [first(world, name), 1])
  const order = newOrder(world, giver, products, { createTime: timeText(made), address: undefined, gift: record })
  // Removes the freight from the amount paid, in cents to avoid fractions. The new object is
  // complete before `Object.assign` changes the order, so `order.expressFee` still has its old
  // value in the subtraction.
  Object.assign(order, { expressFee: 0, actualPayment: (cents(order.actualPayment) - cents(order.expressFee)) / 100 })
  world.orders.push(order)
  // An unpaid gift also gets an open payment. Only the steps from 'paid' on settle it.
  const payment = openPayment(world, [order])
  if (reaches('paid')) settle(world, payment, 'balance', made + MINUTE)
  if (reaches('given')) giveGift(order)
  if (reaches('opened')) openGift(order, receiver)
  if (reaches('exchanged')) exchangeGift(world, order, receiver)
  if (reaches('complete')) payFreight(world, order, made + HOUR)
  if (reaches('shipped')) shipOrder(world, order, made + 20 * HOUR)
  if (reaches('received')) receiveOrder(world, order, made + 70 * HOUR)
  // Moves the times to 15, 30 and 45 minutes after creation, before the freight is paid at one
  // hour. `&&=` leaves empty times empty, so steps not reached show no time. This relies on the
  // order holding the same `record` object.
  for (const [at, time] of (['giveTime', 'receiveTime', 'exchangeTime'] as const).entries())
    record[time] &&= timeText(made + ((at + 1) * HOUR) / 4)
  return order as Order & { gift: Gift }
}

/**
 * Does nothing unless the gift is in state 4. `giftFreight` must run first, because the payment to
 * settle is then found by the gift's order number.
 */
function payFreight(world: World, order: Order, at: number) {
  if (order.gift?.giftState !== 4) return
  giftFreight(world, order)
  settle(
    world,
    world.payments.find((one) => one.giftId === order.orderSn)!,
    'balance',
    at,
  )
}

export function makeGifts(world: World) {
  gift(world, OWNER, ['大号黑胶雨伞'], 1, 'paid')
  gift(world, OWNER, ['青苹果'], 2, 'unpaid')
  for (const name of ['巨峰葡萄', '东北黄豆']) bought(world, name, 60, { giftBuy: 2, blessingNotes: WORDS[2] })

  for (const giver of [OWNER, FRIEND]) {
    gift(world, giver, ['黄小米', '农家小粒糯米'], 4, 'opened')
    gift(world, giver, ['初生蛋'], 6, 'opened').gift.blessingNotes = '新年好！<br/>地址没变，&nbsp;常联系。'
    gift(world, giver, ['大号黑胶雨伞'], 14, 'exchanged')
    gift(world, giver, ['小菠萝'], 18, 'complete').gift.hidesAddress = true
    gift(world, giver, ['土陶泡菜坛'], 43, 'shipped')
    gift(world, giver, ['农家土香蕉'], 101, 'received')
    gift(world, giver, ['丝瓜络'], 150, 'received').evaluateState = 3
    // The next statement takes the last payment in the world for this gift's own, so no other
    // payment may be opened in between.
    const lapsed = gift(world, giver, ['青苹果'], 170, 'opened')
    // Paid with a payment app, so that the refund does not change the seeded balances.
    Object.assign(world.payments.at(-1)!, { payMethod: 'wx' })
    refundOrder(world, Object.assign(lapsed, { paymentName: '微信支付' }), '礼品超时未兑换')
  }
  // The only gift that stops at 'given', so the receiver still has to open it.
  gift(world, FRIEND, ['黄小米'], 8, 'given')
  gift(world, FRIEND, ['农家小粒糯米'], 31, 'shipped')
  gift(world, FRIEND, ['初生蛋'], 260, 'received')
}
