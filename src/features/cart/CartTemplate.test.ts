/*
 * Mounts the cart on a simulated backend and compares the screen with what the backend holds.
 * `backend` replaces `fetch` and queues the cart's requests in `waiting`, where a test answers
 * them one by one or with `answerAll`. It has to be called before `open`, which mounts the cart
 * and fires the first "show". Timers are fake, so delayed work only runs when `pass` moves the
 * clock.
 */
import { createApp, defineComponent, h } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { Page, providePage } from '@/platform/page/page'
import { storage } from '@/platform/storage'
import { shownToast } from '@/platform/ui'
import CartTemplate from './CartTemplate.vue'

/**
 * Two shops, the first with two lines. With two pieces each, the full total is 39.98 + 0.20 +
 * 66.66 = 106.84.
 */
const GOODS = [
  { cartId: 1, storeId: 1, productPrice: 19.99, productStock: 9 },
  { cartId: 2, storeId: 1, productPrice: 0.1, productStock: 9 },
  { cartId: 3, storeId: 2, productPrice: 33.33, productStock: 4 },
]

/**
 * A request that waits for its answer. `lose` alone means that the backend did not see the
 * request, while `reach` and then `lose` means that the change was made but the cart does not know
 * it.
 */
interface Call {
  name: string
  reached: boolean
  /** Lets the backend handle the request, but does not deliver the response yet. */
  reach: () => void
  /**
   * Needs `reach` first. Without it there is no result, and the answer has state 267.
   */
  arrive: () => void
  /**
   * Answers with state 255. A change already made by `reach` is not taken back.
   */
  refuse: () => void
  lose: () => void
}

/** Simulates a backend whose cart has two pieces of each product. The test decides when requests are answered. */
function backend(first: object = {}) {
  // `first` is spread last and only into the first line, so a test can override its count, stock
  // or state.
  const lines = GOODS.map((goods, at) => ({ ...goods, buyNum: 2, isChecked: 1, productState: 1, ...(at ? {} : first) }))
  const waiting: Call[] = []
  const chosen = () => lines.filter((line) => line.isChecked)
  // Adds up whole cents, because 19.99 * 100 gives slightly less than 1999 in floating point. The
  // default is evaluated on each call, so it uses the lines ticked at that moment.
  const total = (of = chosen()) =>
    of.reduce((cents, line) => cents + line.buyNum * Math.round(line.productPrice * 100), 0) / 100

  const record = (shops = [1, 2]) => ({
    storeCartGroupList: shops.map((storeId) => {
      const own = lines.filter((line) => line.storeId === storeId)
      // The lines are copied, so a response that has been reached but not delivered keeps the
      // values of that moment.
      const cartList = own.map((line) => ({
        ...line,
        productId: line.cartId,
        goodsId: line.cartId,
        goodsName: `商品${line.cartId}`,
      }))
      return {
        storeId,
        storeName: `店${storeId}`,
        checkedAll: own.every((line) => line.isChecked),
        promotionCartGroupList: [{ cartList }],
      }
    }),
    invalidList: null,
    checkedAll: lines.every((line) => line.isChecked),
    totalAmount: total().toFixed(2),
    totalCheck: chosen().length,
  })

  function act(name: string, { storeId, cartIds, cartId, checked, number }: Record<string, string>) {
    // Takes a comma-separated list or a single id. With neither, the empty text matches no line.
    const named = lines.filter((line) => (cartIds ?? cartId ?? '').split(',').includes(String(line.cartId)))
    // The parameter is text, and "0" would be truthy without the conversion.
    if (name === 'checkedCarts') for (const line of named) line.isChecked = Number(checked)
    if (name === 'changeNum')
      for (const line of named) {
        line.buyNum = Number(number)
        // A stock of null sets no limit. It needs its own check, because a comparison with null
        // would treat it as 0.
        line.productState = line.productStock !== null && line.buyNum > line.productStock ? 3 : 1
      }
    // A ticked line with more pieces than the stock makes the check fail, which `arrive` turns
    // into state 267.
    if (name === 'check' && chosen().some((line) => line.productState === 3)) return null
    // A new quantity and the check answer without a cart, so the cart has to load the list to see
    // their effect. The other actions return the cart, limited to one shop if the request names
    // it.
    return ['changeNum', 'check'].includes(name) ? {} : record(storeId ? [Number(storeId)] : undefined)
  }

  vi.stubGlobal('fetch', (address: string, { body }: RequestInit = {}) => {
    const { pathname, searchParams } = new URL(address)
    const name = pathname.split('/').at(-1)!
    const answer = (state: number, data: unknown) => new Response(JSON.stringify({ state, msg: '', data }))
    // Requests that are not about the cart's content, `cartNum` among them, are answered at once
    // with an empty list and do not show up in `waiting`.
    if (!/cart\/(?!cartNum)|orderOperate/.test(pathname)) return Promise.resolve(answer(200, { list: [] }))
    return new Promise((resolve, reject) => {
      const data = Object.fromEntries(body instanceof URLSearchParams ? body : searchParams)
      // Takes the request out of the queue before it is settled, so `waiting[0]` is then the next
      // one.
      const after = (run: () => void) => () => {
        waiting.splice(waiting.indexOf(call), 1)
        run()
      }
      let made: unknown
      const call: Call = {
        name: [name, ...Object.values(data)].join(' '),
        reached: false,
        reach: () => {
          made = act(name, data)
          call.reached = true
        },
        arrive: after(() => resolve(answer(made ? 200 : 267, made))),
        refuse: after(() => resolve(answer(255, null))),
        lose: after(() => reject(new TypeError('lost'))),
      }
      waiting.push(call)
    })
  })
  return {
    waiting,
    lines,
    /** Returns the ticked lines with their quantities, and the total, as the backend has them. */
    order: (of = chosen()) => [of.map((line) => `${line.cartId}x${line.buyNum}`).join(), total(of)],
    /** Returns the ticked lines for which there is enough stock. */
    inStock: () => chosen().filter((line) => line.productState === 1),
    /** Answers all requests, including those that follow, and returns their names. */
    async answerAll() {
      const names: string[] = []
      // Each 500 ms step lets delayed requests join the queue. The loop ends when such a step
      // leaves nothing waiting.
      for (await pass(500); waiting.length; await pass(500)) {
        names.push(waiting[0].name)
        waiting[0].reach()
        waiting[0].arrive()
      }
      return names
    },
  }
}

/**
 * Also runs pending promise callbacks, so a call without an argument handles answers that have
 * arrived without moving the clock.
 */
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
let close = () => {}

function open(query = {}, isTab = true) {
  // Unmounts the previous cart, which could otherwise send requests to the new backend.
  close()
  const page = new Page('/pages/cart/cart', query)
  vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
  const place = document.createElement('div')
  const app = createApp(
    defineComponent(() => {
      providePage(page)
      return () => h(CartTemplate, { isTab })
    }),
  )
  app.mount(place)
  close = () => app.unmount()
  // Fired after mounting, so that handlers registered during setup hear it.
  page.fire('show')

  const all = (selector: string) => [...place.querySelectorAll<HTMLElement>(selector)]
  const lines = () =>
    all('article').map((line) => {
      const mark = line.querySelector('[role=checkbox]')!
      // Cuts two characters off the label, so "商品1" with quantity 2 gives "1x2". In management
      // mode there is no input, and the quantity reads "undefined".
      const text = `${mark.getAttribute('aria-label')!.slice(2)}x${line.querySelector('input')?.value}`
      return { text, chosen: mark.getAttribute('aria-checked') === 'true' }
    })
  return {
    page,
    all,
    // Does nothing if the selector finds no element, so random taps on an empty cart are harmless.
    tap: (selector: string, at = 0) => all(selector)[at]?.click(),
    lines: () =>
      lines()
        .map(({ text }) => text)
        .join(),
    /** Returns the ticked lines with their quantities, and the total, as the screen shows them. */
    order: () => [
      lines()
        .flatMap(({ text, chosen }) => (chosen ? text : []))
        .join(),
      Number(all('.total .price')[0]?.textContent?.slice(1)),
    ],
  }
}

beforeEach(() => {
  vi.useFakeTimers()
  // The token makes the buyer a member. The guest case at the end removes it again.
  storage.set('USER_ACCESS_TOKEN', 'token')
})
afterEach(() => {
  close()
  storage.clear()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** Returns random numbers that depend only on the seed, so that a failing run can be repeated. */
const dice = (seed: number) => (sides: number) => {
  // The product stays far below 2^53, so the sequence is exact. Seed 1 becomes 48271, and a roll
  // with 8 sides then gives 48271 % 8 = 7.
  seed = (seed * 48271) % 2147483647
  return seed % sides
}

/** Actions of the random test below. An action that is listed more often happens more often. */
const ACTIONS = [
  'change a count later',
  'tick a line',
  'tick a shop or all',
  ...Array<'change a count'>(2).fill('change a count'),
  'settle',
  ...Array<'respond'>(8).fill('respond'),
] as const

test('after random taps with late, lost and refused responses, the order is what the buyer saw in the cart', async () => {
  // Stands in for opening the order page, so a call means that the cart has let the order through.
  const navigate = vi.spyOn(router, 'navigate').mockReturnValue(null)
  let orders = 0
  for (let seed = 1; seed <= 40; seed++) {
    const roll = dice(seed)
    // Even seeds start with 12 pieces of a product that has a stock of 9, so the cart has to lower
    // a quantity itself.
    const { waiting, order, inStock, answerAll } = backend(seed % 2 ? {} : { buyNum: 12, productState: 3 })
    const cart = open()
    navigate.mockClear()
    const steps: string[] = []
    // Names the seed and the steps so far in a failure message, which is enough to repeat the run.
    const trace = () => `${seed}: ${steps.join(', ')}`
    const step = (text: string, run: () => void) => {
      steps.push(text)
      run()
    }
    const tap = (selector: string) => {
      // Without elements it rolls one side, because a remainder by 0 would be NaN.
      const at = roll(cart.all(selector).length || 1)
      step(`${selector} ${at}`, () => cart.tap(selector, at))
    }
    const answer = () => {
      const call = waiting[roll(waiting.length)]
      // A request reaches the backend in 11 of 12 rolls. Otherwise it is lost or refused unseen.
      // Once reached, it arrives in 11 of 12 rolls and is lost in the rest.
      if (!call.reached && roll(12)) return step(`reach ${call.name}`, call.reach)
      const end = !call.reached ? (['lose', 'refuse'] as const)[roll(2)] : roll(12) ? 'arrive' : 'lose'
      step(`${end} ${call.name}`, call[end])
    }

    const act = {
      'tick a line': () => tap('article .check-mark'),
      'tick a shop or all': () => tap('header .check-mark, footer .check-mark'),
      'change a count': () => tap(roll(3) ? '.plus' : '.minus'),
      async 'change a count later'() {
        // Gives the previous quantity time to be sent, so that the new tap can meet a request
        // under way.
        await pass(500)
        act['change a count']()
      },
      settle() {
        tap('.settle')
        // The next 0 to 11 turns only answer requests, which gives the order a chance to go
        // through before another tap.
        waits = roll(12)
      },
      respond: () => void (waiting.length && answer()),
    }

    /** Number of turns without a tap that follow a tap on "结算". */
    let waits = 0
    await pass()
    for (let turn = 0; turn < 60; turn++) {
      await act[waits-- > 0 ? 'respond' : ACTIONS[roll(ACTIONS.length)]]()
      await pass()
      if (!navigate.mock.calls.length) continue
      // At the moment of ordering, lines and total on the screen must equal those that the backend
      // would order.
      expect(cart.order(), trace()).toEqual(order())
      navigate.mockClear()
      orders++
    }
    cart.page.fire('show')
    await answerAll()
    // After a last reload with every request answered, both sides must agree on the lines that are
    // in stock.
    expect(cart.order(), trace()).toEqual(order(inStock()))
  }
  // Guards against runs in which no order gets through and the comparison in the loop is skipped.
  expect(orders).toBeGreaterThan(10)
}, 60_000)

test("lines that a guest had unticked become unticked in the member's cart, even if their transfer is slow", async () => {
  const { waiting, answerAll, order } = backend()
  storage.set('note:cart_list_left', { lines: [{ productId: 1, buyNum: 2, isChecked: 0 }], isInDoubt: true })
  const cart = open()
  // The first request stays unanswered for ten seconds, and then only the second is answered. The
  // screen must match the backend at that point too, not just after the transfer.
  await pass(10_000)
  waiting[1].reach()
  waiting[1].arrive()
  await pass()
  expect(cart.order()).toEqual(order())
  await answerAll()
  expect(cart.order()).toEqual(['2x2,3x2', 66.86])
  expect(order()).toEqual(['2x2,3x2', 66.86])
})

test('the cart reloads when another page has invalidated it, and only once if it is shown at the same time', async () => {
  const { lines, answerAll } = backend()
  const cart = open()
  await answerAll()
  // Changed in the backend only, so the cart can learn of the 5 pieces only by loading again.
  lines[0].buyNum = 5
  cart.page.invalidate()
  expect(await answerAll()).toEqual(['cartList 1'])
  expect(cart.lines()).toBe('1x5,2x2,3x2')
  cart.page.fire('show')
  cart.page.invalidate()
  expect(await answerAll()).toEqual(['cartList 1'])
})

test('if the reload of an invalidated cart gets no response, the cart repeats it', async () => {
  const { lines, waiting, answerAll } = backend()
  const cart = open()
  await answerAll()
  lines[0].buyNum = 5
  cart.page.invalidate()
  await pass()
  waiting[0].lose()
  // The repeat must come by itself within this time, with neither a tap nor another "show".
  await pass(2000)
  await answerAll()
  expect(cart.lines()).toBe('1x5,2x2,3x2')
})

test.each([
  ['null', { storeCartGroupList: null, invalidList: null }, '这里空空如也'],
  ['nothing', { invalidList: [{ goodsId: 1, productId: 1, goodsName: '旧布鞋' }] }, '旧布鞋'],
])('the cart also opens when the backend sends %s for an empty list', async (_, data, text) => {
  // Answers every request with the same data, so this case needs no simulated backend.
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data }))
  const cart = open()
  await pass()
  expect(cart.all('.cart')[0].textContent).toContain(text)
})

test('"结算" first sends the changed quantity of each line, then checks the order', async () => {
  const { waiting, answerAll } = backend()
  const cart = open()
  await answerAll()
  cart.tap('.plus', 0)
  cart.tap('.plus', 0)
  cart.tap('.minus', 2)
  cart.tap('.settle')
  await pass()
  expect(waiting.map(({ name }) => name)).toEqual(['changeNum 1 1 4'])
  // The quantity answers carry no cart, so the list is loaded before the check.
  expect(await answerAll()).toEqual(['changeNum 1 1 4', 'changeNum 1 3 1', 'cartList 1', 'check'])
})

test('where the backend names no stock, a quantity above 100 is kept, also when it arrives as a string', async () => {
  const { answerAll } = backend({ productStock: null, buyNum: '150' })
  const cart = open()
  expect(await answerAll()).toEqual(['cartList 1'])
  cart.tap('.minus')
  await answerAll()
  cart.tap('.plus')
  await answerAll()
  // One tap down and one up lead from 150 over 149 back to 150, which needs arithmetic on a
  // number, not on text.
  expect(cart.lines()).toBe('1x150,2x2,3x2')
})

test('a cart response that arrives after a newer change is ignored', async () => {
  const { waiting, answerAll, order } = backend()
  const cart = open()
  await answerAll()
  cart.page.fire('show')
  await pass()
  const [load] = waiting
  load.reach()
  cart.tap('article .check-mark')
  await pass()
  waiting[1].reach()
  waiting[1].arrive()
  await pass()
  load.arrive()
  await pass()
  expect(cart.order()).toEqual(order())
})

test('after a change without a response, "结算" reloads the cart instead of ordering', async () => {
  const { waiting, answerAll, order } = backend()
  const cart = open()
  await answerAll()
  cart.tap('.plus')
  await pass(500)
  waiting[0].reach()
  // The backend now has 3 pieces, but the cart gets no answer. The request that follows is lost as
  // well, so the screen goes back to 2.
  waiting[0].lose()
  await pass()
  waiting[0].lose()
  await pass()
  expect(cart.lines()).toBe('1x2,2x2,3x2')
  cart.tap('.settle')
  // No "check" follows, because the buyer has not yet seen the quantity that would be ordered.
  expect(await answerAll()).toEqual(['cartList 1'])
  expect([cart.lines(), cart.order()]).toEqual(['1x3,2x2,3x2', order()])
})

test.each(['refuse', 'lose'] as const)(
  'a failed quantity change (%s) is undone and shows a toast, also when the cart itself had lowered the quantity',
  async (end) => {
    const { waiting, answerAll } = backend({ buyNum: 12, productState: 3, isChecked: 0 })
    const cart = open()
    await pass()
    waiting[0].reach()
    waiting[0].arrive()
    await pass()
    cart.tap('.plus', 1)
    await pass(500)
    expect(cart.lines()).toBe('1x9,2x3,3x2')
    // Cleared so that only a toast of the failure can satisfy the check below.
    shownToast.value = null
    waiting[0][end]()
    await pass()
    expect(shownToast.value).toMatchObject({ text: '网络不给力，请稍后再试' })
    waiting.find(({ name }) => name.startsWith('changeNum'))![end]()
    await pass()
    // Both lines return to the backend's quantities, including the 12 that exceed the stock.
    expect(cart.lines()).toBe('1x12,2x2,3x2')
    expect(await answerAll()).toEqual(['cartList 1'])
  },
)

test('lines selected in management mode are neither sent to the backend nor ordered', async () => {
  const { answerAll, order } = backend({ buyNum: 1, productStock: 0, productState: 3, isChecked: 0 })
  const cart = open()
  await answerAll()
  cart.tap('nav .manage')
  await pass()
  // Entering management mode shows every line as selected, even the sold-out one that was not
  // ticked.
  expect(cart.order()[0]).toBe('1xundefined,2xundefined,3xundefined')
  cart.tap('article .check-mark', 1)
  cart.tap('nav .manage')
  expect(await answerAll()).toEqual([])
  // After leaving the mode, the backend's ticks are shown again, untouched by the selection made
  // there.
  expect(cart.order()).toEqual(order())
})

test('a ticked line that has sold out is neither in the total nor in the order', async () => {
  const navigate = vi.spyOn(router, 'navigate').mockReturnValue(null)
  const { waiting, answerAll, order } = backend({ productStock: 0, productState: 3 })
  const cart = open()
  await pass()
  waiting[0].reach()
  waiting[0].arrive()
  // The first request to untick follows the load, and the later ones follow the taps on "结算". A
  // failed one is not repeated by itself and blocks the order.
  for (const end of ['lose', 'refuse', 'refuse'] as const) {
    await pass()
    expect(waiting[0].name).toBe('checkedCarts 1 1 0')
    waiting[0][end]()
    expect(await answerAll()).not.toContain('checkedCarts 1 1 0')
    expect(navigate).not.toHaveBeenCalled()
    cart.tap('.settle')
  }
  expect(await answerAll()).toEqual(['checkedCarts 1 1 0', 'check'])
  expect(cart.order()).toEqual(order())
  expect(navigate).toHaveBeenCalledOnce()
  navigate.mockClear()
  for (const [mark, left] of [
    ['header', '3x2'],
    ['footer', '2x2,3x2'],
  ]) {
    cart.tap(`${mark} .check-mark`)
    cart.tap('.settle')
    await answerAll()
    expect(cart.order()).toEqual(order())
    expect(order()[0]).toBe(left)
    expect(navigate).toHaveBeenCalledOnce()
    navigate.mockClear()
  }
})

test('if the backend keeps a sold-out line ticked, the cart asks only once to untick it', async () => {
  const { lines, answerAll } = backend({ productStock: 0, productState: 3 })
  // The setter ignores the new value, so the line stays ticked however often the cart asks. Asking
  // after each answer would keep `answerAll` from ending.
  Object.defineProperty(lines[0], 'isChecked', { get: () => 1, set() {} })
  open()
  expect(await answerAll()).toEqual(['cartList 1', 'checkedCarts 1 1 0'])
})

test('when the stock of ticked lines shrinks, the remaining pieces stay ticked and can be ordered at once', async () => {
  const navigate = vi.spyOn(router, 'navigate').mockReturnValue(null)
  const { waiting, lines, answerAll, order } = backend()
  const cart = open()
  await answerAll()
  // One piece is left where two are ticked. The new total is 19.99 + 0.20 + 33.33 = 53.52.
  for (const line of [lines[0], lines[2]]) Object.assign(line, { productStock: 1, productState: 3 })
  cart.page.fire('show')
  await pass()
  waiting[0].reach()
  waiting[0].arrive()
  await pass()
  cart.tap('.settle')
  await pass()
  // The screen shows the lowered order before the first request and must not change while the
  // backend catches up.
  for (const request of ['changeNum 1 1 1', 'changeNum 1 3 1', 'cartList 1', 'check']) {
    expect([waiting[0].name, cart.order()]).toEqual([request, ['1x1,2x2,3x1', 53.52]])
    waiting[0].reach()
    waiting[0].arrive()
    await pass()
  }
  expect([order()[0], navigate.mock.calls.length]).toEqual(['1x1,2x2,3x1', 1])
  expect(shownToast.value).toMatchObject({ text: '库存不足，数量已减少' })
  shownToast.value = null

  cart.tap('article .check-mark')
  await answerAll()
  cart.page.fire('show')
  await answerAll()
  expect(cart.order()).toEqual(order())
  expect(order()[0]).toBe('2x2,3x1')
  // The lowered quantities are stored by now, so another load has nothing to lower and nothing to
  // announce.
  expect(shownToast.value).toBeNull()
})

test('if the cart cannot be reloaded after a quantity was lowered, a tap on "结算" shows a toast', async () => {
  const { waiting, answerAll } = backend({ buyNum: 12, productState: 3 })
  const cart = open()
  await pass()
  waiting[0].reach()
  waiting[0].arrive()
  await pass()
  shownToast.value = null
  cart.tap('.settle')
  await pass()
  waiting[0].reach()
  waiting[0].arrive()
  await pass()
  expect(waiting.map(({ name }) => name)).toEqual(['cartList 1'])
  // The backend has answered the first request, but without a reloaded cart the order stops: no
  // check is sent and nothing is repeated.
  waiting[0].lose()
  expect(await answerAll()).toEqual([])
  expect(shownToast.value).toMatchObject({ text: '网络不给力，请稍后再试' })
})

test.each([
  ['nothing', '1x9,2x2,3x2'],
  ['everything', ''],
])('if the buyer unticks %s while the cart lowers a quantity, the order is "%s"', async (unticked, ordered) => {
  // The high price gives 9 * 123456 + 66.86 = 1111170.86, a total that must still be readable as a
  // number on the screen.
  const { waiting, answerAll, order } = backend({ buyNum: 12, productState: 3, productPrice: 123456 })
  const cart = open()
  await pass()
  waiting[0].reach()
  waiting[0].arrive()
  await pass()
  if (unticked === 'everything') cart.tap('footer .check-mark')
  await answerAll()
  expect(order()[0]).toBe(ordered)
  expect(cart.order()[1]).toBe(order()[1])
})

test('a queued change still applies to its own cart after the buyer has switched to another cart', async () => {
  const { waiting, answerAll } = backend()
  const cart = open()
  await answerAll()
  cart.tap('article .check-mark')
  await pass()
  cart.tap('.act', 1)
  cart.tap('[role=tab]', 1)
  await pass()
  // The deletion waits behind the tick request, although the buyer has already switched tabs.
  expect(waiting.map(({ name }) => name)).toEqual(['checkedCarts 1 1 0'])
  expect(await answerAll()).toEqual(expect.arrayContaining(['deleteCarts token 1 1', 'cartList 2']))
})

test('after a line of the gift basket is moved to the collection, the gift basket is still shown', async () => {
  const { answerAll } = backend()
  const cart = open({ cartType: '2' })
  await answerAll()
  cart.tap('.act')
  // The final 2 is the cart type from the query, so the same basket is loaded again.
  expect(await answerAll()).toEqual(['moveToCollection token 1', 'cartList 2'])
})

test('the cart of a restaurant table shows and orders only goods of its own shop', async () => {
  const { answerAll, order } = backend()
  const cart = open({ source: 'catering', storeId: '1', qrCodeId: '5' }, false)
  await answerAll()
  cart.tap('article .check-mark')
  expect(await answerAll()).toEqual(['checkedCarts 3 1 0', 'cartList 3 1'])
  expect(cart.order()[0]).toBe('2x2')
  const navigate = vi.spyOn(router, 'navigate').mockReturnValue(null)
  cart.tap('.settle')
  expect(await answerAll()).toEqual(['cartList 3', 'checkedCarts 3 3 0', 'check'])
  expect([order()[0], navigate.mock.calls.length]).toEqual(['2x2', 1])
  cart.tap('article .photo')
  expect(navigate.mock.lastCall?.[0]).toMatchObject({ query: { cartType: 3, storeId: '1', qrCodeId: '5' } })
})

test("after a logout the member's lines are gone, and a guest's cart is stored on the phone", async () => {
  const { answerAll } = backend()
  const cart = open()
  await answerAll()
  storage.remove('USER_ACCESS_TOKEN')
  const line = { goodsId: 1, goodsName: '商品8', productPrice: '2.50', isChecked: 1 }
  const cartList = [
    { ...line, productId: 8, buyNum: 1 },
    { ...line, productId: 9, goodsName: '商品9', buyNum: 3 },
  ]
  storage.set('cart_list', {
    storeCartGroupList: [{ storeId: 1, storeName: '店', checkedAll: true, promotionCartGroupList: [{ cartList }] }],
    checkedAll: true,
    invalidList: [],
  })
  cart.page.fire('show')
  await pass()
  // The page that was open for the member shows no lines after the logout, although a guest's cart
  // is stored on the phone.
  expect(cart.lines()).toBe('')

  const own = open({ source: 'live' }, false)
  await pass()
  own.tap('.plus')
  own.tap('article .check-mark', 1)
  await pass()
  // Product 8 goes from 1 to 2 pieces and product 9 is unticked, so the total is 2 * 2.50 = 5.
  expect(own.order()).toEqual(['8x2', 5])
  // No backend keeps a guest's totals, so they are stored with the lines, the amount as text with
  // two decimals.
  expect(storage.get('cart_list')).toMatchObject({ totalAmount: '5.00', totalCheck: 1, checkedAll: false })
})
