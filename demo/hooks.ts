import { refuse, sameId, timeText, type Call, type Handler } from './core'
import { exchangeGift } from './rules/gifts'
import { keepTime, receiveOrder, shipOrder } from './rules/orders'
import { payNotice } from './rules/payment'
import { activityOfOrder, isStaged } from './rules/stages'
import { memberByMobile, signIn } from './rules/signIn'
import { productOf } from './rules/find'

/** The orders in a state: the one of `orderSn`, else all. */
const ordersIn = ({ world, data }: Call, ...states: number[]) => {
  const orders = world.orders.filter(
    (order) => states.includes(order.orderState) && (!data.orderSn || sameId(order.orderSn, data.orderSn)),
  )
  return orders.length ? orders : refuse(255, '没有这样的订单')
}
const count = (orders: unknown[]) => ({ orders: orders.length })

/** What no buyer's call gives, under /demo/. Fields come as query or body. */
export const hooks: Record<string, Handler> = {
  /** The server has made the world anew already. */
  reset: () => null,

  /** A wallet reports on the `orderInfo` that it was given; `result` "refused" when nothing was paid. */
  'pay-notice': ({ world, data }) => payNotice(world, data.orderInfo ?? '', !['refused', 'fail'].includes(data.result)),

  /** The bank's own cashier: asks, reports, and leads back to the app. */
  'union-pay': ({ world, data }) => {
    const back = /^https?:/.test(data.back) ? data.back : '/expackage/order/list'
    if (data.result) payNotice(world, data.tradeNo, data.result === 'paid')
    const home = `${back}${back.includes('?') ? '&' : '?'}INFO=demo&BODY=${data.result}&SIGN=demo`
    const link = (text: string, result: string) =>
      `<a href="?${new URLSearchParams({ tradeNo: data.tradeNo, back, result })}">${text}</a>`
    const body = data.result
      ? `<h1>${data.result === 'paid' ? '支付成功' : '支付已取消'}</h1><a href="${home.replace(/"/g, '%22')}">返回商家</a>`
      : `<h1>银联支付 ¥${Number(data.total).toFixed(2)}</h1>${link('确认支付', 'paid')}${link('取消', 'refused')}`
    // The bank's pages replace one another, so that the phone's back key leaves them at once.
    return Buffer.from(`<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<script>onclick = (event) => { event.preventDefault(); if (event.target.href) location.replace(event.target.href) }</script>
<style>body{font:16px sans-serif;text-align:center;padding:48px 24px}a{display:block;margin:16px;padding:14px;border-radius:8px;background:#c8102e;color:#fff;text-decoration:none}</style>${body}`)
  },

  /** The shop accepts paid orders. */
  accept: (call) => count(ordersIn(call, 20).map((order) => (order.confirmed = true))),
  /** The shop sends one order (`orderSn`), or all that are paid. */
  ship: (call) => count(ordersIn(call, 20).filter((order) => shipOrder(call.world, order))),
  /** The time to confirm the receipt runs out. */
  receive: (call) => count(ordersIn(call, 30).map((order) => receiveOrder(order))),
  /** The time to pay runs out. */
  expire: (call) => {
    const serials = ordersIn(call, 10).map((order) => order.paySn)
    const orders = call.world.orders.filter((order) => serials.includes(order.paySn))
    for (const order of orders) order.cancelTime = timeText()
    keepTime(call.world)
    return count(orders)
  },
  /** The balance of a presale or ladder group can be paid from now on. */
  'open-balance': ({ world, data }) => {
    const order = world.orders.find((one) => sameId(one.orderSn, data.orderSn))
    const activity = order && activityOfOrder(world, order)
    if (!isStaged(activity)) refuse(255, '该订单没有尾款')
    activity.remainStartTime = timeText()
  },
  /** A friend takes a gift and gives his address. */
  'exchange-gift': (call) =>
    count(
      ordersIn(call, 20)
        .filter((order) => order.gift)
        .map((order) => exchangeGift(call.world, order, 1002)),
    ),
  /** The next submitted order fails while it is being made. */
  'fail-submit': ({ world }) => void (world.failingSubmits += 1),

  /** The shop changes a product: `productId` with `productStock` or `productPrice`; `state` is the goods'. */
  product: ({ world, data }) => {
    const { goods, product } = productOf(world, data.productId) ?? refuse(255, '没有这个商品')
    if (data.productStock !== undefined) product.productStock = Number(data.productStock)
    if (data.productPrice !== undefined) product.productPrice = Number(data.productPrice)
    if (data.state !== undefined) goods.state = Number(data.state)
    return product
  },

  /** A platform setting: `name`, `value`. */
  setting: ({ world, data }) => {
    world.settings[data.name] = String(data.value ?? '')
  },

  /** Signs a member in (`mobile`, else the demonstration member) and opens the app at `to`, consent and guide done. */
  enter: (call) => {
    const member = memberByMobile(call.world, call.data.mobile ?? '13800138000') ?? refuse(255, '没有这个会员')
    const login = signIn(call, member)
    const kept = {
      osAgree: 1,
      appGuide: true,
      USER_ACCESS_TOKEN: login.access_token,
      USER_REFRESH_TOKEN: login.refresh_token,
      USER_INFO: login,
      userInfo: login,
    }
    const json = (value: unknown) => JSON.stringify(value).replace(/</g, '\\u003c')
    return Buffer.from(`<!doctype html><meta charset="utf-8"><script>
for (const [key, value] of Object.entries(${json(kept)})) localStorage.setItem(key, JSON.stringify(value))
location.replace(${json(String(call.data.to ?? '/'))})
</script>`)
  },
}
