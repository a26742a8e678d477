/*
 * Runs the checkout page against an in-memory backend and compares the price the buyer sees with
 * what is ordered. Requests wait in one shared queue until a test lets them arrive, loses their
 * response or drops them, so races between taps and responses can be staged exactly. A typical
 * test opens a checkout, lets calm answer the first requests, makes choices, taps with
 * testConfirmOrder and compares made() with amountDue. A reload is a second openCheckout with the
 * first page's form. That call clears localStorage, empties the queue and creates a new backend,
 * so data edits must be repeated in the query callback.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { router, type Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { toCents } from '@/utils/money'
import { firstChoices } from './choices'
import { amountDue, type Order } from './order'
import { calm, http, openCheckout, tick, type Waiting } from './testing'

// Vitest moves this call above the imports. The module's other exports stay real, so the
// TransportFailure that the fake network throws is the same class the application checks for.
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  // The arrow function looks up the fake only when a request is made. The factory can run while
  // the imports are still loading, when a direct reference to it would not be ready.
  http: (options: never) => http(options),
}))
beforeEach(() => {
  // The toast lives in a module and outlasts a page, so without this reset a test could see the
  // message of the one before.
  shownToast.value = null
  // Date is not in this list and keeps running on real time. Only timers stand still until tick or
  // calm advances them.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
})
afterEach(() => void vi.useRealTimers())

type World = ReturnType<typeof openCheckout>['world']
/**
 * The exception state that the random test answers with goNext. For other states it calls delNext.
 */
const PRICES_CHANGED = 7
/**
 * Runs for each row of the random test, so its four rows open 200 checkouts.
 */
const SEEDS = 50

/** Returns random numbers that depend only on the seed, so that a failing run can be repeated. */
function dice(seed: number) {
  // Math.imul multiplies as 32-bit integers and wraps on overflow, so the state begins as a signed
  // 32-bit number.
  let state = Math.imul(seed, 2654435761)
  return (sides: number) => {
    // A plain product of two numbers this large would exceed the exact integer range and lose its
    // low bits. The final "| 0" wraps the sum back to 32 bits.
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 374761393) | 0
    // The mixed value can be negative, and % keeps the sign: -7 % 4 is -3, which Math.abs turns
    // into 3. The result lies between 0 and sides - 1. With 0 sides it would be NaN, so callers
    // must pass at least 1.
    return Math.abs((state ^ (state >>> 13)) % sides)
  }
}

/**
 * Builds the query for buying a product directly instead of from the cart. It returns a function
 * because product ids are known only once openCheckout has created the backend. The extra fields
 * come last, so numbers: '3' replaces the default '1'.
 */
const onePiece = (more: Query, productId: (world: World) => number) => (world: World) => ({
  ifcart: '2',
  numbers: '1',
  productId: String(productId(world)),
  ...more,
})
const apples = onePiece({ numbers: '3' }, ({ goods }) => goods[0].defaultProductId)
/** A single piece, whose delivery is not free. */
const apple = onePiece({}, ({ goods }) => goods[0].defaultProductId)
/**
 * Uses the product of the first red packet that is tied to one, so the backend state must contain
 * such a packet.
 */
const withPackets = (redPacketType: string) =>
  onePiece({ redPacketType }, ({ redPackets }) => redPackets.find((packet) => packet.productId)!.productId)

// A row holds the title, the name of the backend state, and the query that opens the page. An
// empty name is passed on to makeWorld as it is.
test.each<[string, string, (world: World) => Query]>([
  ['a cart of several shops', 'full-cart', () => ({ ifcart: '1' })],
  ['one product', '', apples],
  ['cash red packets', 'red-packets', withPackets('1')],
  ['goods red packets', 'red-packets', withPackets('2')],
])(
  '%s: after random choices and lost responses, one order is made, at the price that the buyer saw',
  async (_, state, query) => {
    // Counts the runs that ended with an order. Without it the test could pass although its price
    // comparison never ran.
    let checked = 0
    for (let seed = 1; seed <= SEEDS; seed++) {
      // The random decisions of a run share this one sequence. Adding or removing a single roll
      // changes everything after it for the same seed.
      const roll = dice(seed)
      // The "|| 1" keeps roll from dividing by 0. An empty list therefore gives undefined, which
      // settle accepts when no request is waiting.
      const pick = <T>(list: readonly T[] = []): T => list[roll(list.length || 1)]
      const { checkout, order, explain, page, close, world, waiting, made } = openCheckout(state, query)
      await calm()

      // Read once, after the first price. Remarks and shop coupons keep using this list, while the
      // taps on points, platform coupons and counts read the current order data.
      const { storeGroupList } = order.allData
      const addresses = world.addresses.filter(({ memberId }) => memberId === world.members[0].memberId)
      // The number of pieces is changed only in the runs with red packets.
      const counts = !!order.preParam.redPacketType
      // The choices a buyer can make. Their promises are not awaited, because they may depend on
      // requests that the loop answers in a later step.
      const taps = [
        () => {
          const { storeId, availableCouponList } = pick(storeGroupList)
          if (availableCouponList?.length) void checkout.store_red(storeId, pick(availableCouponList).couponCode)
        },
        () =>
          order.allData.availableCouponList?.length &&
          checkout.platform_red(pick(order.allData.availableCouponList).couponCode),
        () => checkout.payWithPoints(pick([0, ...(order.allData.integralList ?? [])])),
        () => checkout.userDeliveryTypeChange(pick(order.userDeliveryTypeResult!)),
        () => checkout.changeAddress(pick(addresses)),
        () => counts && checkout.addCount(order.allData.storeGroupList[0]),
        () => counts && checkout.reduceCount(order.allData.storeGroupList[0]),
        () => checkout.inputRemark(pick(storeGroupList), String(seed)),
      ]
      // Once a submit has been lost, the run may end without an order, and the check on the number
      // of payments allows for that.
      let isSubmitLost = false
      const settle = (request: Waiting | undefined) => {
        // Of twelve equally likely values, 2 to 11 deliver the response, 1 lets the backend act
        // but loses the response, and 0 loses the request itself. The number is drawn even if no
        // request is waiting.
        const luck = roll(12)
        if (luck > 1) return request?.arrive()
        if (request?.path === 'submit') isSubmitLost = true
        if (luck) request?.arrive(true)
        else request?.drop()
      }
      // About half of the steps settle a random request, not necessarily the oldest. The rest are
      // taps, of which one in ten is on the order button.
      for (let step = 0; step < 24; step++) {
        if (roll(2)) settle(pick(waiting))
        else if (roll(10)) pick(taps)()
        else void checkout.testConfirmOrder()
        // In one of three steps 200 ms pass, so delayed work can start between two taps. Otherwise
        // only work that is already due runs.
        await tick(roll(3) ? 0 : 200)
      }

      // At the end the buyer reads the page and orders. In some runs, all prices rise before that.
      await calm()
      // The form is what a reload would restore. If it holds no address id, the default makes the
      // check pass, so only an id that differs from the visible address fails.
      const { addressId = order.choices.orderAddress?.addressId } = page.form as { addressId?: number }
      expect(addressId, `after a reload, of seed ${seed}`).toBe(order.choices.orderAddress?.addressId)
      // The prices rise in the backend without the page being told. The order must then be made at
      // the new price, after the page has shown it.
      if (!made().length && roll(2))
        world.goods.forEach((goods) => goods.products.forEach((product) => (product.productPrice += 1)))
      // A single tap may only bring up a new price or an explanation, so the buyer gets up to four
      // attempts.
      for (let tries = 0; tries < 4 && !made().length; tries++) {
        // A call to explain means that a problem is on screen. The next attempt answers it instead
        // of tapping the order button first. The mock is cleared so that the following attempt
        // sees only new problems.
        const isTold = explain.mock.calls.length > 0
        explain.mockClear()
        if (!isTold) void checkout.testConfirmOrder()
        else if (Number(checkout.exception.value?.state) === PRICES_CHANGED) void checkout.goNext()
        else void checkout.delNext()
        // This second tap comes while the first action is still running. It must not lead to a
        // second payment.
        void checkout.testConfirmOrder()
        await calm()
      }

      // A cart of several shops becomes several orders that share one paySn, so this set counts
      // payments and not orders.
      const serials = new Set(made().map((one) => one.paySn))
      // Normally exactly one payment must exist. After a lost submit, 0 stays 0 and passes, 1
      // passes, and 2 is compared with 1 and fails.
      expect(serials.size, `orders of seed ${seed}`).toBe(isSubmitLost ? serials.size && 1 : 1)
      if (serials.size) {
        // The payments of all the orders together must equal the amount on the page, while the
        // note is checked for the first order's shop only.
        const [{ storeId, orderRemark }] = made()
        const costs = made().reduce((sum, one) => sum + toCents(one.actualPayment), 0)
        expect([costs, orderRemark], `seed ${seed}`).toEqual([
          toCents(amountDue(order)),
          order.choices.remark[storeId] ?? '',
        ])
        checked++
      }
      close()
    }
    // At least 26 of the 50 runs must have reached the price comparison.
    expect(checked).toBeGreaterThan(SEEDS / 2)
  },
  90_000,
)

/**
 * The "!" hides that nothing may match. Loops below rely on this and step on until the result is
 * no longer undefined.
 */
const oldest = (waiting: Waiting[], path: string) => waiting.find((request) => request.path === path)!

// The two choices leave two requests in the queue, and the newer one is answered first. The late
// response for 100 points must then change neither the choice of 300 nor the amount.
test('the newest choice wins, whichever response comes first; a choice that cannot be priced is undone', async () => {
  const { checkout, order, waiting, close } = openCheckout('', apples)
  await calm()
  const [first, second] = [100, 300]
  void checkout.payWithPoints(first)
  void checkout.payWithPoints(second)
  // Index 1 is the request for 300 points. Once it has arrived it leaves the queue, and the
  // request for 100 points remains at index 0.
  waiting[1].arrive()
  await tick()
  const due = amountDue(order)
  waiting[0].arrive()
  await tick()
  expect([order.choices.integral, amountDue(order)]).toEqual([second, due])

  // The backend refuses this many points. The choice has to return to 300, with the amount
  // unchanged and a message shown.
  void checkout.payWithPoints(900_000)
  waiting[0].arrive()
  await tick()
  expect([order.choices.integral, amountDue(order), shownToast.value?.text]).toEqual([second, due, '积分不足'])
  close()
})

test('a stored note stays with its shop, and the chosen invoice survives a visit to a goods page', async () => {
  const { checkout, order, page, close } = openCheckout('full-cart', () => ({ ifcart: '1' }))
  await calm()
  const [, second] = order.allData.storeGroupList
  checkout.inputRemark(second, '钥匙在门垫下')
  // The same order without its first shop. If notes were matched by position, the note of the
  // second shop would be lost or end up elsewhere.
  const soldOut = { ...order.allData, storeGroupList: [second] }
  expect(firstChoices(order, soldOut, storage.get('goodsRemark')!).remark).toEqual({ [second.storeId]: '钥匙在门垫下' })

  storage.set('invoice_info', { invoice_title: '陈秋月', invoiceId: 4 })
  // The first show takes over the stored invoice. The second finds nothing stored and must keep
  // the invoice instead of resetting it.
  page.fire('show')
  storage.remove('invoice_info')
  page.fire('show')
  expect(order.choices.invoice.invoiceId).toBe(4)
  close()
})

test.each([
  [false, '', ''],
  [true, 4, '钥匙在门垫下'],
])('an order uses a stored invoice and note only if its page was reloaded: %s', async (restored, invoiceId, note) => {
  // openCheckout calls this after clearing localStorage and before creating the page. Values
  // stored earlier would be erased, and later ones could be missed when the checkout starts.
  const left = (world: World) => {
    storage.set('invoice_info', { invoice_title: '陈秋月', invoiceId: 4 })
    storage.set('goodsRemark', { [world.goods[0].storeId]: '钥匙在门垫下' })
    return apples(world)
  }
  const { order, close, world } = openCheckout('', left, { restored })
  await calm()
  expect([order.choices.invoice.invoiceId, order.choices.remark[world.goods[0].storeId]]).toEqual([invoiceId, note])
  close()
})

/**
 * Choices to make before a reload. Whatever is returned is awaited, so a promise has to settle
 * once the queue is answered.
 */
type Choose = (checkout: ReturnType<typeof openCheckout>['checkout'], order: Order) => unknown

/**
 * Ends with 900,000 points, which are refused. What must survive the reload is therefore pick-up
 * with 300 points, not the last number tapped.
 */
const pickupAndPoints: Choose = async (checkout) => {
  void checkout.userDeliveryTypeChange('2')
  for (const points of [300, 900_000]) {
    void checkout.payWithPoints(points)
    await calm()
  }
}

/** Opens an order, makes choices, changes the backend's data with `change`, and reloads the page. */
async function reopen(change: (world: World) => unknown = () => {}, choose = pickupAndPoints) {
  const { checkout, order, page, close } = openCheckout('', apples)
  await calm()
  // Both must run together. A choice may finish only after its price has arrived, and calm is what
  // lets the price through, so awaiting the choice alone could wait forever.
  await Promise.all([choose(checkout, order), calm()])
  const [{ form }, due] = [page, amountDue(order)]
  close()
  // The reload starts from a new backend, so the change is applied to that one and not to the
  // backend of the first page.
  const query = (world: World) => {
    change(world)
    return apples(world)
  }
  // The result is the reloaded checkout, except that due and before describe the first page. The
  // reload's own requests are still waiting, and the caller decides how to answer them.
  return { ...openCheckout('', query, { restored: true, form }), due, before: order.choices }
}

const PHONE = { reserveName: '联系电话', reserveType: 1, isRequired: 1 }
const ticketOf = (goods: World['goods']) => goods.find(({ goodsName }) => goodsName.startsWith('草莓采摘券'))!

// The last column lists the expected inputs after the reload. In the second row the saved name
// must not appear in the phone field just because the ids match.
test.each<[string, (world: World) => unknown, string[]]>([
  ['stays', () => {}, ['陈秋月', '13800138000']],
  // Only the phone field remains. It now has the id of the removed name field.
  [
    'is dropped if the seller has removed its field',
    ({ goods }) => (ticketOf(goods).entered = { reserveInfoList: [PHONE] } as never),
    [''],
  ],
])('after a reload, the input in a field that the seller defined %s', async (_, change, values) => {
  const ticket = onePiece({}, ({ goods }) => ticketOf(goods).defaultProductId)
  const { checkout, order, page, close } = openCheckout('', ticket)
  await calm()
  // The fields are filled by position: the first gets the name and the second the phone number.
  order.choices.virtualPre.forEach((field, at) => checkout.inputReserve(field, ['陈秋月', '13800138000'][at]))
  await tick()
  close()
  const query = (world: World) => {
    change(world)
    return ticket(world)
  }
  const again = openCheckout('', query, { restored: true, form: page.form })
  await calm()
  expect(again.order.choices.virtualPre.map(({ reserveValue }) => reserveValue)).toEqual(values)
  again.close()
})

const withoutPickup = ({ goods }: World) => (goods[0].entered = { deliveryType: '1' } as never)

// The second column is the expected delivery type and points. Points that are no longer allowed
// fall to 0, not to the highest possible number: with 200 points left, a choice of 300 becomes 0.
test.each<[string, [delivery: string, points: number], ...Parameters<typeof reopen>]>([
  ['nothing has changed', ['2', 300]],
  ['fewer points can be used now', ['2', 0], ({ settings }) => (settings.integral_max_deduct_rate = '1')],
  ['the points have been spent', ['2', 0], ({ members }) => (members[0].integral = 200)],
  ['the shop offers no pick-up any more', ['1', 300], withoutPickup],
])('delivery type and points survive a reload if they are still allowed: %s', async (_, chosen, change) => {
  const { order, close } = await reopen(change)
  await calm()
  expect([order.choices.userDeliveryType, order.choices.integral]).toEqual(chosen)
  close()
})

test.each([
  ['pays the same price as before', undefined, undefined, 1],
  ['is told that pick-up is no longer possible', withoutPickup, '该订单不支持到店自提，请确认后再提交', 0],
])('after a reload, a buyer who orders as soon as the price appears %s', async (_, change, told, ordered) => {
  const { checkout, order, waiting, made, close, due } = await reopen(change)
  // Holds back the delivery types until a price is visible, so the buyer taps before the page
  // knows whether pick-up is still offered.
  for (; !checkout.load.data; await tick()) waiting.find(({ path }) => path !== 'checkoutDeliveryType')!.arrive()
  // Even where pick-up has ended, the first visible price is the old one. Only the tap brings the
  // message.
  expect(amountDue(order)).toBe(due)
  void checkout.testConfirmOrder()
  for (await tick(); waiting.length; await tick()) waiting[0].arrive()
  expect(shownToast.value?.text).toBe(told)
  // The expected list is empty for 0 orders and holds the old price once for 1 order.
  expect(made().map((one) => toCents(one.actualPayment))).toEqual(Array(ordered).fill(toCents(due)))
  close()
})

// The other order's address is stored inside the callback, because openCheckout clears
// localStorage just before it calls it.
test('an order keeps its address after a reload, even if another order has used a different one since', async () => {
  const { order, close, before } = await reopen(
    () => storage.set('addressId', 202),
    () => {},
  )
  await calm()
  expect(order.choices.orderAddress).toEqual(before.orderAddress)
  close()
})

/**
 * Passing the code that is already in use removes the coupon.
 */
const removePlatformCoupon: Choose = ({ platform_red }, { choices }) => platform_red(choices.platformCouponCode)
/**
 * The first entry is a pair of shop id and coupon code, which are the two arguments of store_red.
 */
const removeShopCoupon: Choose = ({ store_red }, { choices }) =>
  store_red(...Object.entries(choices.storeCouponCode)[0])

// The pair of booleans says whether a platform coupon and a shop coupon are in use after the
// reload. In the last row both are gone: one was removed by the buyer, the other is no longer
// available.
test.each<[string, [platforms: boolean, shops: boolean], Choose, Parameters<typeof reopen>[0]?]>([
  ['a platform coupon', [false, true], removePlatformCoupon],
  ['a shop coupon', [true, false], removeShopCoupon],
  [
    'a shop coupon, after the platform coupon was used elsewhere',
    [false, false],
    removeShopCoupon,
    (world) => (world.memberCoupons = []),
  ],
])('a coupon that the buyer has removed stays removed after a reload: %s', async (_, chosen, remove, change) => {
  const { checkout, order, made, close, due, before } = await reopen(change, remove)
  await calm()
  const { platformCouponCode, storeCouponCode } = order.choices
  // The platform coupon comes first, followed by the shop coupons. An empty code counts as false.
  expect([platformCouponCode, ...Object.values(storeCouponCode)].map(Boolean)).toEqual(chosen)
  // With changed backend data the price may differ, so only an unchanged backend can be compared
  // with the first page.
  if (!change) expect([amountDue(order), order.choices]).toEqual([due, before])
  void checkout.testConfirmOrder()
  await calm()
  expect(made().map((one) => toCents(one.actualPayment))).toEqual([toCents(amountDue(order))])
  close()
})

test('fields that the seller defined stay, although the second price response lacks them', async () => {
  const query = (world: World) => {
    Object.assign(world.goods[0], { isVirtualGoods: 2, entered: { reserveInfoList: [PHONE] } })
    return apples(world)
  }
  const before = openCheckout('', query)
  await calm()
  before.checkout.inputReserve(before.order.choices.virtualPre[0], '13800138000')
  // Removing the coupon requests another price. The backend sends null for the seller's fields in
  // such a later response, and the entered phone number must outlast it.
  await Promise.all([removePlatformCoupon(before.checkout, before.order), calm()])
  before.close()
  const { order, close } = openCheckout('', query, { restored: true, form: before.page.form })
  await calm()
  expect(order.choices.virtualPre).toMatchObject([{ reserveValue: '13800138000' }])
  close()
})

test('after a reload no price is shown until it includes the restored coupons, even if a response is lost', async () => {
  const first = await reopen(undefined, removePlatformCoupon)
  // reopen has already reloaded the page once. It is closed here while its price is still loading,
  // so the saved choices must also survive a reload that was interrupted.
  for (; !oldest(first.waiting, 'confirm'); await tick()) first.waiting[0].arrive()
  first.close()
  const { form } = first.page
  const { checkout, order, waiting, close } = openCheckout('', apples, { restored: true, form })
  // The first price response arrives and the second is lost. No price may appear after either: the
  // first lacks the restored choices, and the second never came.
  for (const isLost of [false, true]) {
    for (; !oldest(waiting, 'confirm'); await tick()) waiting[0].arrive()
    oldest(waiting, 'confirm').arrive(isLost)
    await tick()
    expect(checkout.load.data).toBeUndefined()
  }
  void checkout.load.reload()
  await calm()
  expect(amountDue(order)).toBe(first.due)
  close()
})

test('an address that is chosen before the first price has loaded changes the price', async () => {
  const apple = onePiece({}, ({ goods }) => goods[0].defaultProductId)
  const { checkout, order, waiting, world, made, close } = openCheckout('', apple, { restored: true })
  // Stops as soon as the price request is waiting, so the address is changed while no price is
  // known yet.
  for (; !oldest(waiting, 'confirm'); await tick()) waiting[0].arrive()
  const remote = world.addresses.find((one) => one.memberId === world.members[0].memberId && !one.isDefault)!
  remote.cityCode = 'CN029001000'
  void checkout.changeAddress(remote)
  await tick()
  // Answers the newest request first, so the price for the old address arrives last. The loop
  // needs a copy because each answered request removes itself from the queue.
  for (const request of [...waiting].reverse()) {
    request.arrive()
    await tick()
  }
  await calm()
  void checkout.testConfirmOrder()
  await calm()
  expect(made().map((one) => [one.address?.addressId, toCents(one.actualPayment)])).toEqual([
    [remote.addressId, toCents(amountDue(order))],
  ])
  close()
})

// calm answers the price for pick-up before the buyer switches back, while tick leaves it waiting
// in the queue.
test.each([
  ['after the price for pick-up has loaded', calm],
  ['while the price for pick-up loads', tick],
])('switching from pick-up back to delivery adds the freight, %s', async (_, wait) => {
  const { checkout, order, made, close } = openCheckout('', apple)
  await calm()
  const due = toCents(amountDue(order))
  void checkout.userDeliveryTypeChange('2')
  void checkout.payWithPoints(100)
  await wait()
  void checkout.userDeliveryTypeChange('1')
  await calm()
  void checkout.testConfirmOrder()
  await calm()
  // due includes the freight, and 100 points take off 100 cents. A result below due - 100 would
  // mean that the freight is missing.
  expect([toCents(amountDue(order)), ...made().map((one) => toCents(one.actualPayment))]).toEqual([
    due - 100,
    due - 100,
  ])
  close()
})

test('a switch from pick-up to delivery stays, although the response with the new price is lost', async () => {
  const { checkout, order, waiting, made, close } = openCheckout('', apple)
  await calm()
  const due = toCents(amountDue(order))
  void checkout.userDeliveryTypeChange('2')
  void checkout.payWithPoints(100)
  await calm()
  void checkout.userDeliveryTypeChange('1')
  await tick()
  // Loses the price that includes the freight, while the price for pick-up has already loaded.
  oldest(waiting, 'confirm').drop()
  await calm()
  void checkout.testConfirmOrder()
  await calm()
  // Delivery stays chosen and the amount includes the freight again, but this first tap must not
  // order anything.
  expect([order.choices.userDeliveryType, toCents(amountDue(order)), made()]).toEqual(['1', due - 100, []])

  // If the buyer switches back to pick-up in the meantime, the order is a pick-up.
  void checkout.userDeliveryTypeChange('2')
  // The request for delivery is still waiting when the buyer returns to pick-up. Its failure must
  // not bring delivery back.
  void checkout.userDeliveryTypeChange('1')
  await tick()
  void checkout.userDeliveryTypeChange('2')
  oldest(waiting, 'confirm').drop()
  await calm()
  void checkout.testConfirmOrder()
  await calm()
  expect(made()).toMatchObject([{ userDeliveryType: 2 }])
  close()
})

test('if the price with freight is lost, a later price without freight is not used for a delivery', async () => {
  const { checkout, order, page, waiting, made, close } = openCheckout('', apple)
  await calm()
  const due = amountDue(order)
  void checkout.userDeliveryTypeChange('2')
  page.fire('show')
  await tick()
  void checkout.userDeliveryTypeChange('1')
  await tick()
  // Index 1 is the price for delivery. The request before it was sent while pick-up was chosen,
  // and calm delivers it afterwards as the tempting but wrong price without freight.
  waiting.filter(({ path }) => path === 'confirm')[1].drop()
  await tick()
  await calm()
  void checkout.testConfirmOrder()
  await calm()
  expect([amountDue(order), made()]).toEqual([due, []])
  close()
})

test('after a reload, an order that can no longer be picked up costs freight', async () => {
  const { checkout, order, page, close } = openCheckout('', apple)
  await calm()
  const due = amountDue(order)
  void checkout.userDeliveryTypeChange('2')
  // The price for pick-up is never answered here. The choice must be in the form as soon as it is
  // made.
  await tick()
  close()
  const query = (world: World) => {
    withoutPickup(world)
    return apple(world)
  }
  const again = openCheckout('', query, { restored: true, form: page.form })
  await calm()
  expect(amountDue(again.order)).toBe(due)
  again.close()
})

test('after a submit, the page waits until the order can be paid, and makes no second order', async () => {
  const { checkout, page, waiting, close, world, made } = openCheckout('', apples)
  await calm()
  // The first submit fails in the backend. The button has to work again afterwards, because no
  // order exists.
  world.failingSubmits = 1
  void checkout.testConfirmOrder()
  await calm()
  expect([made().length, checkout.isPreventClick.value]).toEqual([0, false])

  void checkout.testConfirmOrder()
  await tick()
  // Lets the order be made but holds back everything after it, so that the wait for payment can be
  // observed.
  for (const path of ['check', 'submit']) {
    oldest(waiting, path).arrive()
    await tick()
  }
  await tick(500)
  oldest(waiting, 'payInfo').drop()
  // While the page is hidden it must not ask for the payment again, even after five seconds. A tap
  // in this state must not start a second order, and show resumes the asking.
  page.fire('hide')
  await tick(5000)
  expect(waiting.filter(({ path }) => path === 'payInfo')).toEqual([])
  void checkout.testConfirmOrder()
  page.fire('show')
  await tick(500)
  expect(waiting.map(({ path }) => path)).toContain('payInfo')
  await calm()
  expect([made().length, checkout.isPreventClick.value]).toEqual([1, true])
  close()
})

test('a buyer who waits long for an order, or leaves, is told where to find it', async () => {
  const { checkout, page, waiting, close } = openCheckout('', apples)
  await calm()
  void checkout.testConfirmOrder()
  await tick()
  // Each round answers one request and leaves the next one open for eight seconds. An open submit
  // means that the outcome is unknown, while after the submit the order is known to exist.
  for (const [path, text] of [
    ['check', '网络不给力，请在“我的订单”查看是否已下单'],
    ['submit', '订单已提交，可在“我的订单”付款'],
  ]) {
    oldest(waiting, path).arrive()
    await tick(8000)
    expect(shownToast.value?.text).toBe(text)
    // Cleared so that the next check cannot pass on an old message.
    shownToast.value = null
  }
  page.close()
  expect(shownToast.value).toMatchObject({ text: '订单已提交，可在“我的订单”付款' })
  close()
})

test('a late address list does not replace an address that was chosen meanwhile', async () => {
  const { checkout, order, close, waiting, world, made } = openCheckout('', apples)
  await calm()
  const [first, second] = world.addresses.filter(({ memberId }) => memberId === world.members[0].memberId)
  await Promise.all([checkout.changeAddress(first), calm()])
  checkout.operateAddress()
  world.addresses = world.addresses.map((one) => (one === first ? { ...one, detailAddress: '水口12号' } : one))
  // Returns from the address page that operateAddress opened, which makes the checkout load the
  // addresses again.
  router.current.close()
  await tick()
  // Takes these requests out of the queue, so calm answers everything else while they stay late.
  const late = waiting.splice(0)
  void checkout.changeAddress(second)
  await calm()
  void checkout.testConfirmOrder()
  late.forEach((request) => request.arrive())
  await calm()
  expect(order.choices.orderAddress).toEqual(second)
  expect(made()[0]?.address?.addressId).toBe(second.addressId)
  close()
})

test('the default address replaces a deleted one, and the buyer sees it before anything is ordered', async () => {
  const { checkout, order, page, close, world, made } = openCheckout('', apples)
  await calm()
  const usual = order.choices.orderAddress!
  const [other, last] = world.addresses.filter((one) => one.memberId === world.members[0].memberId && !one.isDefault)
  await Promise.all([checkout.changeAddress(other), calm()])
  // A row names the deleted address and the one that must replace it. The default goes first to
  // the remaining addresses and finally to null, when none is left.
  for (const [gone, next] of [
    [other, usual],
    [usual, last],
    [last, null],
  ] as const) {
    checkout.operateAddress()
    world.addresses = world.addresses.filter(({ addressId }) => addressId !== gone.addressId)
    router.current.close()
    // This tap comes before the new address is visible, so nothing may be ordered in any of the
    // three rounds.
    void checkout.testConfirmOrder()
    await calm()
    expect([order.choices.orderAddress, made()]).toEqual([next, []])
    expect(page.form, 'after a reload').toMatchObject({ addressId: next?.addressId })
  }
  close()
})

test.each(['new price loaded', 'new price loading', 'new price lost', 'changed on another phone'])(
  'a cart that has changed is priced again before it is ordered: %s',
  async (how) => {
    const { checkout, order, page, waiting, close, world, made } = openCheckout('full-cart', () => ({ ifcart: '1' }))
    const [{ memberId }] = world.members
    world.carts = world.carts.filter((line) => line.memberId === memberId).slice(0, 4)
    await calm()
    const [shop] = order.allData.storeGroupList
    checkout.inputRemark(shop, '放门口')
    const before = amountDue(order)

    world.carts[0].buyNum += 3
    // A show makes the page load a new price. A change on another phone gives it no such sign, so
    // the tap itself has to discover it.
    if (how !== 'changed on another phone') page.fire('show')
    if (how === 'new price lost') oldest(waiting, 'confirm').drop()
    await tick()
    // Where the new price has loaded, the tap is left for later, after the buyer has seen it. In
    // the other cases the buyer taps too early.
    if (how !== 'new price loaded') void checkout.testConfirmOrder()
    await calm()
    expect(made(), 'nothing is ordered at a price that was not shown').toEqual([])
    expect(amountDue(order)).not.toBe(before)

    void checkout.testConfirmOrder()
    await calm()
    expect(made().reduce((sum, one) => sum + toCents(one.actualPayment), 0)).toBe(toCents(amountDue(order)))
    // Pricing the cart again must not erase the note that was entered before.
    expect(made().find(({ storeId }) => storeId === shop.storeId)?.orderRemark).toBe('放门口')
    close()
  },
)

// The numbers are the exception state and how many cart lines can still be ordered.
test.each([
  ['some', 4, 1],
  ['all', 3, 0],
])('if %s goods of a cart lack stock, the buyer first sees which ones', async (_, state, left) => {
  const { checkout, explain, close, world, made } = openCheckout('full-cart', () => ({ ifcart: '1' }))
  // Keeps one line that will lack stock, plus the lines that remain: two lines for "some" and one
  // for "all".
  world.carts = world.carts.filter(({ memberId }) => memberId === world.members[0].memberId).slice(0, 1 + left)
  await calm()
  const [{ productId }, ...rest] = world.carts
  const short = world.goods.flatMap(({ products }) => products).find((one) => one.productId === productId)!
  // This relies on the first line asking for more than one piece.
  short.productStock = 1

  void checkout.testConfirmOrder()
  await calm()
  // explain was called exactly once, with the argument 0, and no order was made before the buyer
  // answered.
  expect([explain.mock.calls, made()]).toEqual([[[0]], []])
  expect(checkout.exception.value).toMatchObject({ state, productList: [{ productId }] })

  void checkout.delNext()
  await calm()
  // delNext orders the remaining lines. If all goods were missing, rest is empty and no order may
  // appear.
  expect(made().flatMap(({ lines }) => lines.map((line) => line.productId))).toEqual(rest.map((line) => line.productId))
  close()
})

test.each([
  ['the price', 'confirm', undefined],
  ['missing goods', 'check', '商品有变动，请确认后再提交'],
])(
  'if the response about %s is lost, a changed cart is not ordered, and the button can be tapped again',
  async (_, lost, told) => {
    const { checkout, close, world, waiting, made } = openCheckout('full-cart', () => ({ ifcart: '1' }))
    await calm()
    world.carts[0].buyNum += 1
    void checkout.testConfirmOrder()
    await tick()
    // Answers requests until the one to be lost is at the front. In the second row the new price
    // has then arrived, and the buyer has been told about the change.
    for (; waiting[0].path !== lost; await tick()) waiting[0].arrive()
    expect(shownToast.value?.text).toBe(told)
    waiting[0].drop()
    await tick()
    expect([checkout.isPreventClick.value, made()]).toEqual([false, []])
    close()
  },
)

test('if fewer points can be used after missing goods are removed, the new total needs another tap', async () => {
  const { checkout, order, explain, close, world, made } = openCheckout('full-cart', () => ({ ifcart: '1' }))
  world.carts = world.carts.filter(({ memberId }) => memberId === world.members[0].memberId).slice(0, 2)
  await calm()
  await Promise.all([checkout.payWithPoints(order.allData.integralList!.at(-1)!), calm()])
  const [{ productId }, left] = world.carts
  world.goods.flatMap(({ products }) => products).find((one) => one.productId === productId)!.productStock = 0
  void checkout.testConfirmOrder()
  await calm()
  expect(explain.mock.calls).toEqual([[0]])

  void checkout.delNext()
  await calm()
  // With the missing goods gone, the chosen points are no longer allowed and fall to 0. That
  // changes the total, so delNext stops without ordering and without explaining a second time.
  expect([order.choices.integral, made(), explain.mock.calls.length]).toEqual([0, [], 1])
  expect(order.allData.storeGroupList.flatMap(({ productList }) => productList)).toMatchObject([
    { productId: left.productId },
  ])
  void checkout.testConfirmOrder()
  await calm()
  expect(made()).toHaveLength(1)
  close()
})

test('after missing goods are removed, the buyer must still fill in the fields that the seller defined', async () => {
  const { checkout, order, close, world, made } = openCheckout('full-cart', () => ({ ifcart: '1' }))
  const virtual = world.goods.filter(({ isVirtualGoods, periods }) => isVirtualGoods === 2 && !periods.length)
  const [line] = world.carts
  // Builds a cart of two virtual goods from an existing line. The cart ids 9000 and 9001 keep the
  // lines apart.
  world.carts = virtual.slice(0, 2).map(({ goodsId, storeId, defaultProductId: productId }, at) => {
    return { ...line, cartId: 9000 + at, goodsId, storeId, productId, buyNum: 1, isChecked: 1 }
  })
  await calm()
  virtual[0].products.forEach((product) => (product.productStock = 0))
  void checkout.testConfirmOrder()
  await calm()
  expect(checkout.exception.value?.state).toBe(4)
  void checkout.delNext()
  await calm()
  // delNext must not skip the check of the input fields, which are still empty here.
  expect(made()).toEqual([])

  for (const field of order.choices.virtualPre) checkout.inputReserve(field, '13800138000')
  void checkout.testConfirmOrder()
  await calm()
  expect(made()).toHaveLength(1)
  close()
})

test('if the amount due changes after the tap, the order needs another tap', async () => {
  const { checkout, close, made } = openCheckout('', apples)
  await calm()
  void checkout.payWithPoints(300)
  // The tap follows the choice of points before its price has arrived. The amount changes during
  // the tap, so only the second tap may order.
  void checkout.testConfirmOrder()
  await calm()
  expect(made()).toEqual([])
  void checkout.testConfirmOrder()
  await calm()
  expect(made()).toHaveLength(1)
  close()
})

// undefined means that the buyer is asked nothing. With expired packets the question appears, and
// the answer decides between the payment page and the order list.
test.each([
  ['valid', undefined, '/expackage/order/tradeSuccess'],
  ['expired', true, '/expackage/order/pay'],
  ['expired', false, '/expackage/order/list'],
])(
  'an order paid with red packets (%s; the buyer accepts the new amount: %s) leads to %s',
  async (packets, agreed, path) => {
    const { checkout, order, page, close, world, made } = openCheckout('red-packets', withPackets('2'))
    const leave = vi.spyOn(page, 'leave')
    await calm()
    expect([order.userDeliveryTypeResult, toCents(amountDue(order))]).toEqual([['2'], 0])
    // The packets expire after the page has shown an amount of 0. The order is still made, but now
    // costs something.
    if (packets === 'expired') world.redPackets = []
    void checkout.testConfirmOrder()
    await calm()
    expect(toCents(made()[0].actualPayment) > 0).toBe(packets === 'expired')
    expect(!!question.value).toBe(agreed !== undefined)
    question.value?.answer(agreed!)
    await calm()
    expect(leave.mock.lastCall?.[0]).toMatchObject({ path })
    close()
  },
)

/** Opens the balance payment (尾款) of an order whose deposit is paid. `change` edits the order before that. */
const openBalance = (change: (own: World['orders'][number], world: World) => void, restored = false, form?: object) =>
  openCheckout(
    '',
    (world) => {
      const { orders, members, activities } = world
      // Moves the start of the balance period into the past, so the rest can be paid now.
      for (const one of activities) if ('remainStartTime' in one) one.remainStartTime = '2020-01-01 00:00:00'
      const own = orders.find((one) => one.memberId === members[0].memberId && one.orderSubState === 102)!
      // Runs before the query is built and before the page exists, so the checkout sees the edited
      // order from its first request on.
      change(own, world)
      const [{ productId }] = own.lines
      return { ifcart: '2', orderSn: own.orderSn, productId: String(productId), numbers: '1' }
    },
    { restored, form },
  )

test('paying the rest after a deposit shows the order’s note; a new note and address survive a reload', async () => {
  const noted = (own: World['orders'][number]) => (own.orderRemark = '放门口')
  const before = openBalance(noted)
  await calm()
  const remarks = ({ order }: typeof before) => Object.values(order.choices.remark)
  expect(remarks(before)).toEqual(['放门口'])
  const { checkout, order, world, page } = before
  const other = world.addresses.find(
    ({ memberId, addressId }) =>
      memberId === world.members[0].memberId && addressId !== order.choices.orderAddress?.addressId,
  )!
  await Promise.all([checkout.changeAddress(other), calm()])
  // The emptied note has to stay empty after the reload. Treating '' as missing would bring back
  // the note of the deposit order.
  checkout.inputRemark(order.allData.storeGroupList[0], '')
  await tick()
  before.close()
  // The round trip through JSON leaves only what would survive being saved as text.
  const again = openBalance(noted, true, JSON.parse(JSON.stringify(page.form)))
  await calm()
  expect([again.order.choices.orderAddress?.addressId, remarks(again)]).toEqual([other.addressId, ['']])
  again.close()
})

test('note and invoice survive a reload, also after a goods page has cleared their stored copies', async () => {
  const { checkout, order, page, close } = openCheckout('', apples)
  await calm()
  checkout.inputRemark(order.allData.storeGroupList[0], '钥匙在门垫下')
  storage.set('invoice_info', { invoice_title: '陈秋月', invoiceId: 4 })
  page.fire('show')
  await calm()
  close()
  // Opening again clears localStorage, so the note and invoice can come only from the form.
  const again = openCheckout('', apples, { restored: true, form: JSON.parse(JSON.stringify(page.form)) })
  await calm()
  expect(again.order.choices).toMatchObject({ invoice: { invoiceId: 4 }, remark: order.choices.remark })
  expect(Object.values(order.choices.remark)).toEqual(['钥匙在门垫下'])
  again.close()
})

test('a balance payment keeps the delivery type of its deposit, even if the allowed types do not load', async () => {
  const { checkout, page, waiting, close } = openBalance(() => {})
  const leave = vi.spyOn(page, 'leave')
  // Drops each request for the delivery types and answers the others, so the types never load. It
  // ends when no request has followed within 500 ms.
  const answerTheRest = async () => {
    for (; waiting.length; await tick(500)) waiting[0][waiting[0].path === 'checkoutDeliveryType' ? 'drop' : 'arrive']()
  }
  await tick()
  await answerTheRest()
  void checkout.testConfirmOrder()
  await tick()
  await answerTheRest()
  expect(leave.mock.lastCall?.[0]).toMatchObject({ path: '/expackage/order/pay' })
  close()
})

test.each(['unchanged', 'edited'])('a balance payment asks for an address only if it was edited: %s', async (state) => {
  const { checkout, order, close, waiting } = openBalance((own, { addresses }) => {
    // Takes the buyer's last address, which is not the default one, so a fallback to the default
    // would be noticed.
    own.address = addresses.filter(({ memberId }) => memberId === own.memberId).at(-1)!
    // The order keeps an edited copy that no longer equals an entry in the address list.
    if (state === 'edited') own.address = { ...own.address, detailAddress: '水口12号' }
  })
  await calm()
  if (state === 'unchanged') expect(order.choices.orderAddress).toMatchObject({ isDefault: 0 })
  else {
    void checkout.testConfirmOrder()
    await tick()
    oldest(waiting, 'balanceConfirm').arrive()
    await tick()
    // The empty queue shows that the tap ended with the message and sent no further request.
    expect([order.choices.orderAddress, shownToast.value?.text, waiting]).toEqual([null, '请设置收货地址', []])
  }
  close()
})

test.each<[string, string[], [key: string, value: unknown]?]>([
  ['nothing else was chosen', ['西坑村经济合作社', '2']],
  [
    'another title was chosen',
    ['陈秋月', '1'],
    ['invoice_info', { invoice_title: '陈秋月', invoice_content: 1, invoiceId: 401 }],
  ],
  ['the buyer wants no invoice', [], ['is_need_invoice', false]],
])('a balance payment keeps the invoice of its deposit, unless it was changed: %s', async (_, expected, stored) => {
  // The stored invoice is read only if the page counts as reloaded, so rows with a stored value
  // open it that way.
  const { checkout, close, world } = openBalance((own, { invoices }) => {
    const title = invoices.find((one) => one.invoiceTitle === '西坑村经济合作社')
    own.invoice = { ...title, invoiceContent: '商品类别' }
    if (stored) storage.set(...stored)
  }, !!stored)
  await calm()
  void checkout.testConfirmOrder()
  await calm()
  const { invoice } = world.orders.find(({ orderSn }) => orderSn === checkout.order.preParam.orderSn)!
  // An order without an invoice becomes an empty list, which is what the last row expects.
  expect(invoice ? [invoice.invoiceTitle, invoice.invoiceContent] : []).toEqual(expected)
  close()
})

// In both rows the title no longer leads to exactly one invoice: either none is left, or two of
// different types share it.
test.each<[string, (own: World['invoices'][number], world: World) => unknown]>([
  ['is deleted', (own, world) => (world.invoices = world.invoices.filter((one) => one !== own))],
  [
    'also belongs to an invoice of another type',
    (own, { invoices }) => invoices.unshift({ ...own, invoiceId: 9, invoiceType: 2 }),
  ],
])('the buyer must choose the invoice of a balance payment again if its title %s', async (_, change) => {
  const { checkout, order, waiting, close } = openBalance((own, world) => {
    const invoice = world.invoices.find((one) => one.invoiceTitle === '西坑村经济合作社')!
    own.invoice = invoice
    change(invoice, world)
  })
  // Steps by hand and stops as soon as the price is there. The queue may be empty for a moment,
  // hence the "?.".
  for (; !checkout.load.data; await tick()) waiting[0]?.arrive()
  expect([order.choices.invoice.invoiceId, shownToast.value?.text]).toEqual(['', '请重新选择发票'])
  close()
})

test('nothing is ordered after the buyer has left the page', async () => {
  const { checkout, close, made } = openCheckout('', apples)
  await calm()
  void checkout.testConfirmOrder()
  await tick()
  // The first request of the tap is still waiting when the page closes. calm answers it
  // afterwards, and that response must not lead to a submit.
  close()
  await calm()
  expect(made()).toEqual([])
})

test('an order at a restaurant table has no address', async () => {
  const table = onePiece({ qrCodeId: '5' }, ({ goods }) => goods[0].defaultProductId)
  const { checkout, order, made, close } = openCheckout('', table)
  await calm()
  expect(order.choices.orderAddress).toBeNull()
  void checkout.testConfirmOrder()
  await calm()
  expect(made()).toMatchObject([{ qrCodeId: 5 }])
  close()
})

test('virtual goods can also be served at a restaurant table', async () => {
  const dish = ({ goods: [goods] }: World) => {
    goods.isVirtualGoods = 2
    return goods.defaultProductId
  }
  const { order, close } = openCheckout('', onePiece({ qrCodeId: '5' }, dish))
  await calm()
  expect(order.choices.userDeliveryType).toBe('3')
  close()
})

test.each([
  ['the buyer is told that goods must be picked up before they are ordered', {}, '该订单需到店自提，请确认后再提交', 0],
  ['a gift is ordered without a message about pick-up', { giftBuy: '2' }, undefined, 1],
])('goods for pick-up only: %s', async (_, more, told, ordered) => {
  const piece = onePiece(more, ({ goods }) => goods[0].defaultProductId)
  const { checkout, waiting, made, world, close } = openCheckout('', piece)
  // Although the first requests are already in the queue, this edit still counts, because the
  // backend handles a request only when it arrives.
  world.goods[0].entered = { deliveryType: '2' } as never
  for (; waiting.length; await tick()) {
    // The delivery types never load, so the page learns only through the tap that the goods must
    // be picked up.
    if (waiting[0].path === 'checkoutDeliveryType') waiting[0].drop()
    else waiting[0].arrive()
  }
  void checkout.testConfirmOrder()
  for (await tick(); waiting.length; await tick()) waiting[0].arrive()
  expect([shownToast.value?.text, made().length]).toEqual([told, ordered])
  void checkout.testConfirmOrder()
  await calm()
  // In the first row the second tap makes the order, now that the buyer knows about the pick-up.
  // In the gift row the order already exists, and the tap must not add another.
  expect(made()).toHaveLength(1)
  close()
})
