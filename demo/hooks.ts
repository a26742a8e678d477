import { refuse, sameId, type Handler } from './core'
import { payAll, paySnIn, shipOrder } from './rules/orders'
import { memberByMobile, signIn } from './rules/signIn'
import { productOf } from './rules/find'

/** What no buyer's call gives, under /demo/. Fields come as query or body. */
export const hooks: Record<string, Handler> = {
  /** The server has made the world anew already. */
  reset: () => null,

  /** A wallet tells the backend: `paySn`, or the `prepayId` or order text that it was given. */
  'pay-notice': ({ world, data }) => {
    const paySn = paySnIn(data.paySn ?? data.prepayId ?? data.orderInfo)
    return { orders: payAll(world, paySn, data.paymentName ?? '微信支付') || refuse(255, '没有这笔支付') }
  },

  /** The shop sends one order (`orderSn`), or all that are paid. */
  ship: ({ world, data }) => {
    const orders = world.orders.filter((order) => order.orderState === 20 && (!data.orderSn || sameId(order.orderSn, data.orderSn)))
    for (const order of orders) shipOrder(world, order)
    return { orders: orders.length }
  },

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
    return Buffer.from(`<!doctype html><script>
for (const [key, value] of Object.entries(${json(kept)})) localStorage.setItem(key, JSON.stringify(value))
location.replace(${json(String(call.data.to ?? '/'))})
</script>`)
  },
}
