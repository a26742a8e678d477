/*
 * Runs whole purchases against the routes and hooks of the demo market, without a server. Each
 * test builds its own world with `market` and then mixes `ask`, for what the app does, with
 * `hook`, for what shops, friends or payment apps do. `buy` confirms and submits an order, `ready`
 * waits until its payment can be made, and `payFromBalance` pays it. The tests compare the answers
 * with the state of the world, so they depend on the order of these steps.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { Refusal, Said, type Call, type Fields } from '../../../core'
import { productOf } from '../../../areas/goods/find'
import { first } from '../../../areas/order/seed'
import { hooks, makeWorld } from '../../../market'
import { routes } from '../../../routes'

/** Creates a world. `ask` and `hook` make calls as the demonstration member, and return `data` or the `Refusal`. */
function market(state = 'no-coupons,no-orders') {
  const world = makeWorld(state)
  const member = world.members[0]
  // A refusal is returned as a value, so a test can read its `state` and `data`. Any other error
  // is thrown again and fails the test.
  const run = (handler: (call: Call) => unknown, data: object = {}): Fields[string] => {
    try {
      const result = handler({
        world,
        data,
        member: () => member,
        guest: () => member,
        knobs: {},
        headers: {},
      } as unknown as Call)
      // A `Said` wraps a message around the data, and only the data is of use here.
      return result instanceof Said ? result.data : result
    } catch (error) {
      if (error instanceof Refusal) return error
      throw error
    }
  }
  // Only the first space is replaced, so `GET cart/cartNum` becomes `GET
  // v3/business/front/cart/cartNum`. A misspelled route fails with a type error.
  const ask = (route: string, data?: object) => run(routes.get(route.replace(' ', ' v3/business/front/'))!, data)
  const hook = (name: string, data?: object) => run(hooks.get(name)!.run, data)
  const addressId = 201
  /** Makes a new payment ready: the demo backend reports it as in progress for the first one or two requests. */
  const ready = (paySn: string) => {
    const states = Array.from({ length: 3 }, () => ask('GET orderPay/payInfo', { paySn, payFrom: 1 }).dealState)
    // The second answer is not checked, because it may be either state. The third must be 3.
    expect([states[0], states[2]]).toEqual([1, 3])
    return paySn
  }
  const buy = (name: string, more: object = {}) => {
    // `more` comes last, so a test can replace any of the defaults, such as the number or the
    // address.
    const wish = { isCart: false, productId: first(world, name), number: 1, addressId, userDeliveryType: 1, ...more }
    const shown = ask('POST orderOperate/confirm', wish)
    // If the order is refused, the spread copies the fields of the `Refusal`, and the test finds
    // `state` where `paySn` would be.
    return { shown, ...ask('POST orderOperate/submit', wish) }
  }
  const payFromBalance = (paySn: string) =>
    ask('POST orderPay/doPay', { paySn, payMethod: 'balance', payPwd: member.payPwd })
  const orderOf = (paySn: string) => world.orders.find((order) => order.paySn === paySn)!
  return { world, member, ask, hook, ready, buy, payFromBalance, orderOf, addressId }
}

// Restores the real clock even when a test fails halfway, so that a shifted time cannot reach the
// next test.
afterEach(() => vi.useRealTimers())

test('a cart of two shops is ordered, paid, sent, received and reviewed', () => {
  const { world, member, ask, hook, ready, payFromBalance, addressId } = market()
  const apple = first(world, '洛川红富士苹果')
  // The number is copied before the order, because the product itself will change.
  const stock = productOf(world, apple)!.product.productStock
  // The number is sent as text here and as a number below, so both forms are covered.
  ask('POST cart/add', { productId: apple, number: '2' })
  ask('POST cart/add', { productId: first(world, '井盐'), number: 1 })
  ask('POST cart/add', { productId: first(world, '酥梨'), number: 1 })
  // Takes the first row over all shop groups. This relies on the shop that was added last being
  // listed first.
  const [pear] = ask('GET cart/cartList', { cartType: 1 }).storeCartGroupList.flatMap(
    (group: Fields) => group.promotionCartGroupList[0].cartList,
  )
  // The pear is unchecked, so it must stay behind in the cart when the rest is ordered.
  ask('POST cart/checkedCarts', { cartType: 1, cartIds: pear.cartId, checked: 0 })

  const storeInfoList = [{ storeId: 102, remark: '晚上送' }, { storeId: 114 }]
  const wish = { isCart: true, isAloneBuy: false, addressId, userDeliveryType: 1, storeInfoList }
  expect(ask('POST orderOperate/check', wish)).toBeUndefined()
  const { totalAmount } = ask('POST orderOperate/confirm', wish)
  const { paySn } = ask('POST orderOperate/submit', wish)
  expect(ask('GET cart/cartNum')).toBe(1)
  // Stock is taken when the order is submitted, before it is paid.
  expect(productOf(world, apple)!.product.productStock).toBe(stock - 2)
  // The same wish fails the second time, since the checked lines have left the cart.
  expect(ask('POST orderOperate/submit', wish).state).toBe(255)

  ready(paySn)
  expect(ask('GET orderPay/payInfo', { paySn }).needPay).toBe(totalAmount)
  payFromBalance(paySn)
  // The member starts with 5000. Both sides are rounded to two places, so that tiny errors of
  // floating-point sums do not matter.
  expect(member.balance.toFixed(2)).toBe((5000 - totalAmount).toFixed(2))
  // A second payment is refused, and the balance below must not have moved.
  expect([payFromBalance(paySn).state, ask('GET orderPay/payInfo', { paySn }).state]).toEqual([267, 267])
  expect(member.balance.toFixed(2)).toBe((5000 - totalAmount).toFixed(2))

  const { list } = ask('GET orderInfo/list', { orderState: 20 })
  // One payment covers two orders, one for each shop: 2 apples and 1 salt. Their order in the list
  // does not matter.
  expect(list.map((row: Fields) => [row.storeId, row.goodsNum])).toEqual(
    expect.arrayContaining([
      [102, 2],
      [114, 1],
    ]),
  )
  const { orderSn } = list.find((row: Fields) => row.storeId === 102)
  hook('ship', { orderSn })
  expect(ask('POST orderInfo/detail', { orderSn })).toMatchObject({
    orderState: 30,
    orderRemark: '晚上送',
    deliverTime: expect.stringMatching(/\d/),
  })
  ask('POST orderOperate/receive', { orderSn })
  const [{ orderProductId }] = ask('POST orderInfo/detail', { orderSn }).childOrdersVOS[0].orderProductListVOList
  // The two pictures are sent as one text with a comma and must be stored as a list of two.
  const review = {
    orderSn,
    goodsCommentInfoList: [{ orderProductId, score: 4, content: '脆甜', image: '/img/upload/1,/img/upload/2' }],
  }
  ask('POST orderComment/addOrderComment', review)
  expect(ask('POST orderComment/addOrderComment', review).state).toBe(255)
  expect(world.reviews[0]).toMatchObject({ content: '脆甜', score: 4, images: ['/img/upload/1', '/img/upload/2'] })
  const { orderState, evaluateState, orderLogs } = ask('POST orderInfo/detail', { orderSn })
  // The log holds the states the order went through: submitted, paid, sent and received.
  expect([orderState, evaluateState, orderLogs.map((log: Fields) => log.orderStateLog)]).toEqual([
    40,
    3,
    [10, 20, 30, 40],
  ])
})

test('checking an order names the goods that cannot be bought, and the reason', () => {
  const { world, member, ask, hook, buy } = market()
  const check = (more: object) =>
    ask('POST orderOperate/check', { isCart: false, productId: first(world, '井盐'), number: 1, ...more })
  // Gives two codes: the state of the refusal, and the reason within its data. An accepted check
  // gives `undefined` for both.
  const refused = (answer?: Fields) => [answer?.state, answer?.data?.state]
  const productPrice = productOf(world, first(world, '井盐'))!.product.productPrice
  expect(check({ productPrice })).toBeUndefined()
  // The app sends the price it showed. One that differs from the current price gives reason 7.
  expect(refused(check({ productPrice: productPrice + 1 }))).toEqual([267, 7])
  expect(refused(check({ number: 99_999 }))).toEqual([267, 3])
  expect(refused(check({ productId: first(world, '铁皮水桶') }))).toEqual([267, 1])
  // Six pieces of these goods are refused with the same reason as the 99,999 pieces above.
  expect(refused(check({ productId: first(world, '砂糖橘'), number: 6 }))).toEqual([267, 3])
  const shoot = productOf(world, first(world, '临安春笋'))!.product
  const { promotionId } = world.activities.find((one) => one.goodsId === shoot.goodsId)!
  expect(refused(check({ productId: shoot.productId, promotionId, promotionType: 103 }))).toEqual([267, 5])

  const [salt, cake] = ['井盐', '手工桃酥'].map((name) => first(world, name))
  for (const productId of [salt, cake]) ask('POST cart/add', { productId, number: 2 })
  const cart = { isCart: true, isAloneBuy: false }
  // Confirming stores the shown prices, without which the change to 12 in the next step could not
  // be noticed.
  ask('POST orderOperate/confirm', cart)
  hook('product', { productId: salt, productPrice: 12 })
  expect(ask('POST orderOperate/check', cart).data).toMatchObject({
    state: 7,
    productList: [{ productId: salt, price: '12.00', buyNum: 2 }],
  })
  // Now the salt has a changed price and only 1 piece for the 2 wanted. The expected reason 4
  // shows that stock is reported before price.
  hook('product', { productId: salt, productStock: 1 })
  expect(ask('POST orderOperate/check', cart).data).toMatchObject({ state: 4, productList: [{ productId: salt }] })
  // With the cake off sale as well, reason 1 comes before both others, and only the cake is named.
  hook('product', { productId: cake, state: 5 })
  expect(ask('POST orderOperate/check', cart).data).toMatchObject({ state: 1, productList: [{ productId: cake }] })
  expect(ask('POST orderOperate/submit', cart).state).toBe(255)

  expect(buy('井盐', { addressId: '' }).state).toBe(255)
  Object.assign(world.addresses[0], { addressAll: '西藏自治区拉萨市城关区' })
  expect(buy('洛川红富士苹果').data.forbidProvinceInfo).toEqual([{ provinceName: '西藏自治区', cityName: '全部城市' }])
  // None of the refused attempts may leave an order behind or take money.
  expect([world.orders, world.memberCoupons, member.balance]).toEqual([[], [], 5000])
})

test('money that a payment app sends twice or too late is returned', () => {
  const { ask, hook, ready, buy, payFromBalance, orderOf } = market()
  const begin = (paySn: string) => ask('POST orderPay/doPay', { paySn, payMethod: 'wx' }).payData
  const twice = ready(buy('井盐').paySn)
  // Two payments are begun for one order, as when a buyer opens the payment app twice.
  const wallets = [begin(twice), begin(twice)]
  // A failed attempt leaves the order unpaid in state 10, and the same attempt can still succeed
  // afterwards.
  expect(hook('pay-notice', { orderInfo: { prepayid: wallets[0].prepayId }, result: 'refused' }).state).toBe('refused')
  expect(orderOf(twice).orderState).toBe(10)
  // The first notice pays the order. The second finds it paid, so its money goes back.
  expect(wallets.map((orderInfo) => hook('pay-notice', { orderInfo, result: 'paid' }).state)).toEqual([
    'paid',
    'returned',
  ])
  expect(payFromBalance(twice).state).toBe(267)

  const late = ready(buy('井盐').paySn)
  const orderInfo = begin(late)
  // The payment was begun in time, but the clock now jumps 25 hours ahead, past the deadline of
  // the order.
  vi.useFakeTimers({ now: Date.now() + 25 * 3_600_000 })
  expect(ask('GET orderPay/payInfo', { paySn: late }).state).toBe(267)
  expect(hook('pay-notice', { orderInfo, result: 'paid' }).state).toBe('returned')
  // The late money does not revive the order, which stays at state 0.
  expect(orderOf(late).orderState).toBe(0)
})

test('a cancelled order gives back stock, coupon and points', () => {
  const { world, member, ask, buy, orderOf } = market('no-orders')
  const { product } = productOf(world, first(world, '洛川红富士苹果'))!
  // Reads the stock, points and unused coupons anew at each call, so the same function serves
  // before and after.
  const before = () => [
    product.productStock,
    member.integral,
    world.memberCoupons.filter((one) => one.useState === 1).length,
  ]
  const all = before()
  // Asks for a confirmation first, to learn which coupon the shop's group has checked by itself.
  const {
    storeGroupList: [group],
  } = ask('POST orderOperate/confirm', { productId: product.productId, number: 3, isAutoCheckCoupon: 1 })
  const { couponCode } = group.availableCouponList.find((row: Fields) => row.checked)
  const { paySn } = buy('洛川红富士苹果', {
    number: 3,
    integral: 300,
    storeInfoList: [{ storeId: 102, storeCouponCode: couponCode }],
  })
  // The order takes 3 pieces, 300 points and one coupon at once, before any payment.
  expect(before()).toEqual([all[0] - 3, all[1] - 300, all[2] - 1])
  // The coupon is in use by the first order, so a second order with it must fail.
  expect(
    buy('洛川红富士苹果', { number: 3, storeInfoList: [{ storeId: 102, storeCouponCode: couponCode }] }).state,
  ).toBe(255)
  ask('POST orderOperate/cancel', { parentSn: orderOf(paySn).parentSn })
  expect(before()).toEqual(all)
})

test('two gifts that were paid together each show their own share of the payment', () => {
  const { world, ask, hook, ready, payFromBalance } = market()
  for (const name of ['洛川红富士苹果', '井盐'])
    ask('POST cart/add', { productId: first(world, name), number: 1, cartType: 2 })
  // No product is named: with `giftBuy`, the goods come from the gift basket filled above.
  const { paySn } = ask('POST orderOperate/submit', { isCart: false, giftBuy: 1 })
  payFromBalance(ready(paySn))
  const gifts = world.orders.filter((order) => order.paySn === paySn)
  const shares = gifts.map(({ orderSn }) => {
    hook('exchange-gift', { orderSn })
    return ask('GET orderGift/getExpressFee', { orderSn }).orderPayVOList?.[0].payAmount
  })
  // Each gift must show the payment of its own order and not the sum of both.
  expect(shares).toEqual(gifts.map((order) => order.actualPayment.toFixed(2)))
  // Two empty lists would be equal as well, so the length proves that there were two gifts.
  expect(shares).toHaveLength(2)
})

test('a friend can exchange all gifts of the demonstration data at once', () => {
  const { hook } = market('')
  // A count above 0 makes sure that there was something to exchange.
  expect(hook('exchange-gift').orders).toBeGreaterThan(0)
})

// The number is the shop's setting and also a factor in the expected refund: a deposit of 10 gives
// back 0 × 10 = 0 or 1 × 10 = 10.
test.each([
  ['keeps', 0],
  ['returns', 1],
] as const)('the shop %s the deposit of a cancelled ladder group order, as it chose', (_, isRefundDeposit) => {
  const { world, member, ask, ready, buy, payFromBalance, orderOf } = market()
  const { paySn } = buy('五常稻花香新米')
  const activity = world.activities.find(({ promotionId }) => promotionId === orderOf(paySn).promotionId)!
  // The setting is changed on the activity after the order was made, so cancelling has to read it
  // from there.
  Object.assign(activity, { isRefundDeposit })
  payFromBalance(ready(paySn))
  // Read after the deposit was paid, so that the difference below is the refund alone.
  const { balance } = member
  const { parentSn, deposit } = orderOf(paySn)
  ask('POST orderOperate/cancel', { parentSn })
  expect(member.balance - balance).toBeCloseTo(isRefundDeposit * deposit)
  // With a deposit of 0 both cases would pass without testing anything.
  expect(deposit).toBeGreaterThan(0)
})

test('an unpaid presale shows whether its deposit or its whole price is due', () => {
  const { world, ask, buy, orderOf } = market()
  const { orderSn, promotionId } = orderOf(buy('大樱桃').paySn)
  const shown = () => ask('POST orderInfo/detail', { orderSn }).orderStateValue
  const deposit = shown()
  // Only the activity changes and the order stays the same, so the label must be worked out anew
  // for each request.
  Object.assign(
    world.activities.find((one) => one.promotionId === promotionId)!,
    { type: 2 },
  )
  expect([deposit, shown()]).toEqual(['待付定金', '待付款'])
})

test('a presale takes the deposit, then the balance once', () => {
  const { world, member, ask, hook, ready, buy, payFromBalance, orderOf } = market()
  const { shown, paySn } = buy('大樱桃', { number: 2 })
  payFromBalance(ready(paySn))
  const { orderSn } = orderOf(paySn)
  // Two pieces need a deposit of 20.00, which leaves 5000 − 20 = 4980.
  expect([shown.totalAmount, member.balance]).toEqual(['20.00', 4980])
  // The balance cannot be confirmed before its payment time has been opened by the hook below.
  expect(ask('POST orderOperate/balanceConfirm', { orderSn }).state).toBe(255)
  hook('open-balance', { orderSn })
  const { totalAmount } = ask('POST orderOperate/balanceConfirm', { orderSn })
  const { addressId } = world.addresses[0]
  // Submitting twice gives two payment numbers. The newer one replaces the older, which is refused
  // below.
  const [first, second] = [0, 1].map(() => ask('POST orderOperate/balanceSubmit', { orderSn, addressId }).paySn)
  ready(second)
  expect(payFromBalance(first).state).toBe(267)
  payFromBalance(second)
  expect(member.balance.toFixed(2)).toBe((4980 - totalAmount).toFixed(2))
  // The order shows deposit and balance as one sum: a balance of 100.00 would give 120.00.
  expect(ask('POST orderInfo/detail', { orderSn })).toMatchObject({
    orderState: 20,
    actualPayment: (20 + Number(totalAmount)).toFixed(2),
  })
})
