import { timeText } from '../core'
import { takeCoupon } from '../rules/coupons'
import { cancelOrder, newOrder, payOrder, receiveOrder, shipOrder } from '../rules/orders'
import type { Order, World } from '../world'

const HOUR = 3_600_000
const OWNER = 1001
/** Access token that the state "signed-in" knows. */
export const TOKEN = 'demo-member'

/** First product of a goods, by the beginning of its name. */
function first({ goods }: World, name: string) {
  const found = goods.find((one) => one.goodsName.startsWith(name))
  if (!found) throw new Error(`no goods ${name}`)
  return found.products[0].productId
}

/** An order as it was made some hours ago and has gone on since. */
function order(world: World, names: string[], hoursAgo: number, state: number, more: Partial<Order> = {}) {
  const made = Date.now() - hoursAgo * HOUR
  const products = names.map((name, at): [number, number] => [first(world, name), 1 + (at % 2)])
  const one = newOrder(world, OWNER, products, { createTime: timeText(made), ...more })
  if (state >= 20) payOrder(world, one, '余额支付', made + 60_000)
  if (state >= 30) shipOrder(world, one, made + 20 * HOUR)
  if (state >= 40) receiveOrder(one, made + 70 * HOUR)
  if (!state) cancelOrder(world, one, '不想买了', made + HOUR)
  world.orders.push(one)
  return one
}

const cart = (world: World, name: string, buyNum = 1, cartType = 1) => {
  const productId = first(world, name)
  const goods = world.goods.find((one) => one.products.some((product) => product.productId === productId))!
  const { goodsId, storeId } = goods
  const ids = { cartId: world.newId(), memberId: OWNER, goodsId, productId, storeId, unionStoreId: 0 }
  world.carts.push({ ...ids, cartType, buyNum, isChecked: 1, promotionId: 0, promotionType: 0 })
}

/** What a member who has been here for a while has: orders in every state and some coupons. */
function livedIn(world: World) {
  const owner = world.members[0]
  order(world, ['洛川红富士苹果', '丑苹果'], 2, 10)
  order(world, ['带壳花生'], 5, 20)
  order(world, ['五常稻花香新米'], 9, 20, { confirmed: true })
  order(world, ['散养土鸡蛋', '咸鸭蛋'], 40, 30)
  order(world, ['千层底手工布鞋'], 120, 40)
  order(world, ['手编竹篮', '楠竹筷子'], 200, 40)
  const evaluated = order(world, ['高山云雾绿茶'], 400, 40, { evaluateState: 3 })
  evaluated.lines.forEach((line) => (line.commented = true))
  order(world, ['水蜜桃'], 300, 0)
  for (const coupon of world.coupons.slice(0, 2)) takeCoupon(world, coupon, owner)
  owner.lookLogs = ['糖炒板栗仁', '山野土蜂蜜', '福鼎老白茶饼', '手工桃酥'].map((name, at) => ({
    productId: first(world, name),
    createTime: timeText(Date.now() - at * 17 * HOUR),
  }))
}

/** States that `demo-state` names, joined by ",". */
const states: Record<string, (world: World) => void> = {
  'signed-in': ({ members }) => void members[0].tokens.push(TOKEN),
  'no-orders': (world) => void (world.orders = []),
  'two-orders-to-pay': (world) => {
    world.orders = []
    order(world, ['连城红心红薯', '手工桃酥'], 1, 10)
    order(world, ['井盐'], 3, 10)
  },
  /** Goods of four shops: one line over its stock, one sold out, one taken off sale. */
  'full-cart': (world) => {
    for (const name of ['沙瓤西红柿', '高山小白菜', '洛川红富士苹果', '手工桃酥', '老式洗衣皂']) cart(world, name, 2)
    cart(world, '井盐', 99_999)
    cart(world, '生蚝')
    cart(world, '铁皮水桶')
    cart(world, '高山云雾绿茶', 1, 2)
  },
  /** 200 lines, for measuring. */
  'huge-cart': (world) => {
    const all = world.goods.filter((goods) => goods.state === 3 && goods.isVirtualGoods === 1).flatMap((goods) => goods.products)
    for (const { productId, goodsId } of all.slice(0, 200)) {
      const { storeId } = world.goods.find((goods) => goods.goodsId === goodsId)!
      const ids = { cartId: world.newId(), memberId: OWNER, goodsId, productId, storeId, unionStoreId: 0 }
      world.carts.push({ ...ids, cartType: 1, buyNum: 1, isChecked: 0, promotionId: 0, promotionType: 0 })
    }
  },
  'no-addresses': (world) => void (world.addresses = []),
  'no-money': ({ members }) => void (members[0].balance = 0),
  'classic-categories': ({ settings }) => void (settings.category_switch = '1'),
}

export function applyStates(world: World, names: string) {
  livedIn(world)
  for (const name of names.split(',').filter(Boolean)) {
    if (!Object.hasOwn(states, name)) throw new Error(`unknown starting state "${name}"; there are ${Object.keys(states).join(', ')}`)
    states[name](world)
  }
}
