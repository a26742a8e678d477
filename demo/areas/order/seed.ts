import { HOUR, MINUTE, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { submit } from '../checkout/submit'
import { openPayment, settle } from '../payment/payment'
import { newOrder } from './newOrder'
import { cancelOrder, receiveOrder, shipOrder } from './orders'
import type { Order } from './records'

/** Returns the first product id of the goods whose name begins with `name`. */
export function first({ goods }: World, name: string) {
  const found = goods.find((one) => one.goodsName.startsWith(name))
  if (!found) throw new Error(`no goods ${name}`)
  return found.products[0].productId
}

/** Adds an order at ordinary prices, made `hoursAgo`, and takes it through its steps up to `state`. */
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

/** Adds a paid order for one product. It goes through the checkout, so that the product's activity applies. */
export function bought(world: World, name: string, hoursAgo: number, data: Record<string, unknown> = {}) {
  const member = world.members[0]
  const wish = { productId: first(world, name), number: 1, userDeliveryType: 1, addressId: 201, ...data }
  const made = Date.now() - hoursAgo * HOUR
  const payment = Object.assign(submit({ world, data: wish }, member), { dealState: 3 })
  const one = world.orders.at(-1)!
  one.createTime = one.orderLogs[0].logTime = timeText(made)
  settle(world, payment, 'balance', made)
  return one
}

/** Query for the demonstration member's first order in `state`. Adds an order if there is none. */
export const ofOrder =
  (state: number, field: 'orderSn' | 'paySn' = 'orderSn') =>
  (world: World) => {
    const found = world.orders.find(
      (one) => one.memberId === OWNER && one.orderState === state && one.evaluateState === 1,
    )
    return `${field}=${(found ?? order(world, ['井盐'], state > 20 ? 100 : 1, state))[field]}`
  }
