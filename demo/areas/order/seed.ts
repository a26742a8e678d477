import { HOUR, MINUTE, timeOf, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { seedCase } from '../afterSale/seed'
import { submit } from '../checkout/submit'
import { openPayment, settle } from '../payment/payment'
import { exchangeGift, giveGift } from './gifts'
import { newOrder } from './newOrder'
import { cancelOrder, receiveOrder, shipOrder } from './orders'
import type { Order } from './records'

/** First product of a goods, by the beginning of its name. */
export function first({ goods }: World, name: string) {
  const found = goods.find((one) => one.goodsName.startsWith(name))
  if (!found) throw new Error(`no goods ${name}`)
  return found.products[0].productId
}

/** An ordinary order as it was made some hours ago and has gone on since. */
export function order(world: World, names: string[], hoursAgo: number, state: number, more: Partial<Order> = {}) {
  const made = Date.now() - hoursAgo * HOUR
  const products = names.map((name, at): [number, number] => [first(world, name), 1 + (at % 2)])
  const one = newOrder(world, OWNER, products, { createTime: timeText(made), ...more })
  world.orders.push(one)
  const payment = openPayment(world, [one])
  if (state >= 20) settle(world, payment, 'balance', made + MINUTE)
  if (state >= 30) shipOrder(world, one, made + 20 * HOUR)
  if (state >= 40) receiveOrder(world, one, made + 70 * HOUR)
  if (!state) cancelOrder(world, one, '不想买了', made + HOUR)
  return one
}

/** A product bought by itself a while ago, with its activity; paid for. */
export function bought(world: World, name: string, hoursAgo: number, data: Record<string, unknown> = {}) {
  const member = world.members[0]
  const wish = { productId: first(world, name), number: 1, userDeliveryType: 1, addressId: 201, ...data }
  settle(world, Object.assign(submit({ world, data: wish }, member), { dealState: 3 }), 'balance')
  const one = world.orders.at(-1)!
  const before = (time: string) => timeText(timeOf(time) - hoursAgo * HOUR)
  one.createTime = before(one.createTime)
  one.payTime = before(one.payTime)
  for (const log of one.orderLogs) log.logTime = before(log.logTime)
  return one
}

/** Orders in every state and of every kind, as a member has them after some weeks. */
export function makeOrders(world: World) {
  order(world, ['洛川红富士苹果', '丑苹果'], 2, 10)
  order(world, ['带壳花生'], 5, 20)
  order(world, ['五常稻花香新米'], 9, 20, { confirmed: true })
  order(world, ['散养土鸡蛋', '咸鸭蛋'], 40, 30)
  order(world, ['高粱扫帚'], 30, 30)
  order(world, ['高山小白菜'], 26, 30, { userDeliveryType: 2, address: undefined })
  order(world, ['千层底手工布鞋'], 120, 40)
  order(world, ['手编竹篮', '楠竹筷子'], 200, 40)
  const evaluated = order(world, ['高山云雾绿茶'], 400, 40, { evaluateState: 3 })
  evaluated.lines.forEach((line) => (line.commented = true))
  order(world, ['水蜜桃'], 300, 0)
  seedCase(world, order(world, ['竹编簸箕'], 340, 40), 1, ['agree', 'send'], 30)
  seedCase(world, order(world, ['楠竹筷子'], 28, 20), 3)
  order(world, ['老粗布棉袜'], 600, 40).orderState = 50

  bought(world, '连城红心红薯', 1)
  bought(world, '大樱桃', 12)
  bought(world, '话费充值卡', 70, {
    userDeliveryType: 2,
    reserveInfoList: [{ reserveName: '充值手机号', reserveValue: '13905780012' }],
  })
  const [, from, to] = world.goods
    .find((goods) => goods.goodsName.startsWith('西坑村小院'))!
    .periods.filter((day) => day.stock)
  const stay = [from, to].map(({ date, price }) => ({ useDate: date, periodPrice: price }))
  bought(world, '西坑村小院', 20, {
    userDeliveryType: 2,
    productPeriodList: stay,
    reserveInfoList: [{ reserveName: '联系人', reserveValue: '陈秋月' }],
  }).confirmed = true

  const gift = {
    giftBuy: 2,
    coverPath: '/img/cover/honey-pot-cream.svg',
    blessingNotes: '新蜜下来了，给你寄一罐。<br/>常回村里坐坐。',
  }
  bought(world, '山野土蜂蜜', 3, gift)
  giveGift(bought(world, '手工桃酥', 30, gift))
  exchangeGift(world, bought(world, '大号黑胶雨伞', 50, gift), 1002)
}

/** The query that names the demonstration member's first order in a state. */
export const ofOrder =
  (state: number, field: 'orderSn' | 'paySn' = 'orderSn') =>
  (world: World) => {
    const found = world.orders.find(
      (one) => one.memberId === OWNER && one.orderState === state && one.evaluateState === 1,
    )
    return `${field}=${(found ?? order(world, ['井盐'], state > 20 ? 100 : 1, state))[field]}`
  }
