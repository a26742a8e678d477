import { createPinia } from 'pinia'
import { createApp, defineComponent, h, nextTick } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Page, providePage } from '@/platform/page/page'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import CartTemplate from './CartTemplate.vue'

/** A small generator, so that a failing order of taps and answers can be repeated. */
const dice = (seed: number) => (sides: number) => {
  seed = (seed * 48271) % 2147483647
  return seed % sides
}

const GOODS = [
  { cartId: 1, storeId: 1, price: 19.99, stock: 9 },
  { cartId: 2, storeId: 1, price: 0.1, stock: 9 },
  { cartId: 3, storeId: 2, price: 33.33, stock: 4 },
]

interface Call {
  path: string
  data: Record<string, any>
  /** The backend does what is asked; its answer stays on the way. */
  reach: () => void
  arrive: () => void
  lose: () => void
  refuse: () => void
  reached: boolean
}

/** A cart whose requests reach it, and are answered, when the test says so. */
function backend() {
  const lines = GOODS.map((goods) => ({ ...goods, buyNum: 2, isChecked: 1 }))
  const waiting: Call[] = []
  const ordered = () => lines.filter((line) => line.isChecked).map((line) => `${line.cartId}x${line.buyNum}`).join()
  const total = () => lines.reduce((sum, line) => sum + line.isChecked * line.buyNum * Math.round(line.price * 100), 0) / 100

  const record = () => ({
    storeCartGroupList: [1, 2].map((storeId) => {
      const own = lines.filter((line) => line.storeId === storeId)
      const cartList = own.map(({ cartId, price, stock, buyNum, isChecked }) => ({
        cartId, productId: cartId, goodsId: cartId, goodsName: `商品${cartId}`, productPrice: price, productStock: stock, buyNum, isChecked, productState: 1,
      }))
      return { storeId, storeName: `店${storeId}`, checkedAll: own.every((line) => line.isChecked) ? 1 : 0, promotionCartGroupList: [{ cartList }] }
    }),
    invalidList: [],
    checkedAll: lines.every((line) => line.isChecked),
    totalAmount: total().toFixed(2),
    totalCheck: lines.filter((line) => line.isChecked).length,
  })

  function act(path: string, data: Record<string, any>) {
    const named = lines.filter((line) => String(data.cartIds ?? data.cartId).split(',').includes(String(line.cartId)))
    if (path === 'cart/checkedCarts') for (const line of named) line.isChecked = Number(data.checked)
    if (path === 'cart/changeNum') for (const line of named) line.buyNum = Number(data.number)
    return path === 'cart/changeNum' || path.startsWith('orderOperate') ? null : record()
  }

  vi.stubGlobal('fetch', (url: string, { body }: RequestInit = {}) => {
    const { pathname, searchParams } = new URL(url)
    const path = pathname.replace('/v3/business/front/', '')
    const answer = (state: number, data: unknown) => ({ status: 200, text: async () => JSON.stringify({ state, msg: 'x', data }) })
    if (!/cartList|checkedCarts|changeNum|check$/.test(path)) return Promise.resolve(answer(200, { list: [] }))
    return new Promise((resolve, reject) => {
      const data = Object.fromEntries(body instanceof URLSearchParams ? body : searchParams)
      const after = (run: () => void) => () => {
        waiting.splice(waiting.indexOf(call), 1)
        run()
      }
      let made: unknown
      const call: Call = {
        path,
        data,
        reached: false,
        reach: () => {
          made = act(path, data)
          call.reached = true
        },
        arrive: after(() => resolve(answer(200, made))),
        lose: after(() => reject(new TypeError('lost'))),
        refuse: after(() => resolve(answer(255, null))),
      }
      waiting.push(call)
    })
  })
  return { waiting, ordered, total }
}

function open() {
  const page = new Page('/pages/cart/cart', {})
  vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
  const place = document.createElement('div')
  document.body.append(place)
  const app = createApp(
    defineComponent(() => {
      providePage(page)
      return () => h(CartTemplate, { isTab: true })
    }),
  )
  app.use(createPinia()).mount(place)
  page.fire('show')
  const all = (selector: string) => [...place.querySelectorAll<HTMLElement>(selector)]
  return {
    page,
    all,
    /** The order as the screen tells it. */
    seen: () =>
      all('article')
        .filter((line) => line.querySelector('[aria-checked=true]'))
        .map((line) => `${line.querySelector('[role=checkbox]')!.getAttribute('aria-label')!.slice(2)}x${line.querySelector('input')!.value}`)
        .join(),
    amount: () => all('.total .price')[0]?.textContent,
    close() {
      app.unmount()
      place.remove()
    },
  }
}

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  storage.set('USER_ACCESS_TOKEN', 'token')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('whatever is tapped and whichever answer comes late, what is ordered is what the buyer saw', async () => {
  let orders = 0
  for (let seed = 1; seed <= (Number(process.env.SEEDS) || 40); seed++) {
    const roll = dice(seed)
    const { waiting, ordered, total } = backend()
    const cart = open()
    const navigate = vi.spyOn(router, 'navigate').mockImplementation(() => null)
    const steps: string[] = []
    const step = (text: string, run: () => void) => {
      steps.push(text)
      run()
    }
    const tap = (selector: string) => {
      const found = cart.all(selector)
      const at = found.length && roll(found.length)
      if (found.length) step(`${selector} ${at}`, () => found[at].click())
    }
    /** Brings one request further. */
    const answer = () => {
      const call = waiting[roll(waiting.length)]
      if (!call.reached && roll(12)) return step(`reach ${call.path}`, call.reach)
      const end = !call.reached ? (['lose', 'refuse'] as const)[roll(2)] : roll(12) ? 'arrive' : 'lose'
      step(`${end} ${call.path}`, call[end])
    }
    await pass()
    for (let turn = 0; turn < 60 || waiting.length; turn++) {
      const act = turn < 60 ? roll(14) : 13
      if (act === 0) tap('article .check-mark')
      else if (act === 1) tap('header .check-mark, .all .check-mark')
      else if (act < 4) tap(roll(3) ? '.plus' : '.minus')
      else if (act === 4) step(`settle ${cart.seen()}`, () => cart.all('.settle')[0]?.click())
      else if (act === 5) await pass(roll(2) ? 500 : 100)
      else if (waiting.length) answer()
      await pass()
      const says = () => `${seed}: ${steps.join(', ')}`
      if (navigate.mock.calls.length) {
        orders++
        expect([cart.seen(), Number(cart.amount()!.slice(1))], says()).toEqual([ordered(), total()])
        navigate.mockClear()
      }
      if (turn >= 60) await pass(500)
      if (turn > 400) throw new Error(says())
    }
    cart.page.fire('show')
    for (await pass(500); waiting.length; await pass()) {
      waiting[0].reach()
      waiting[0].arrive()
    }
    expect([cart.seen(), Number(cart.amount()!.slice(1))], `${seed}: ${steps.join(', ')}`).toEqual([ordered(), total()])
    cart.close()
  }
  console.log(orders)
  expect(orders).toBeGreaterThan(10)
}, 600_000)
