import type { Answer } from '@/utils/request'
import { ref } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { GoodsData, Product, Spec } from '@/api/goods/front/goods'
import { TransportFailure } from '@/platform/http'
import { onPage } from '@/platform/page/testing'
import { changePrice } from './activity'
import { useHeldTap } from './heldTap'
import { isSettling } from './popup'
import { chosenIds, isChosen } from './product'
import { newGoodsState, type GoodsState } from './state'
import { useGoodsDetail } from './useGoodsDetail'

/** Three products of the same goods. `pays` is the seckill price or the deposit that replaces the product's price. */
const kinds = {
  red: { productId: 1, productPrice: 10 },
  blue: { productId: 2, productPrice: 20, promotionType: 104, promotionId: 7, pays: 15 },
  green: { productId: 3, productPrice: 30, promotionType: 103, promotionId: 8, pays: 5 },
}
type Colour = keyof typeof kinds
const colours = Object.keys(kinds) as Colour[]

const productOf = (colour: Colour): Product => ({ ...kinds[colour], productStock: 9, getSpecValues: colour })
const specsOf = (colour: string): Spec[] => [
  {
    specId: 1,
    specName: '颜色',
    specValueList: colours.map((one) => ({ specValueId: one, specValue: one, checkState: one === colour ? '1' : '2' })),
  },
]
const paid = (colour: Colour) => ('pays' in kinds[colour] ? kinds[colour].pays : kinds[colour].productPrice)

interface Request {
  /** For example "goods:red", "product:blue" or "seckill:2". */
  name: string
  answer: () => void
  refuse: () => void
  drop: () => void
}

/** Opens a goods page whose requests stay open until the test settles them. */
function open(colour: Colour = 'red') {
  const waiting: Request[] = []
  const ask = (name: string, data: unknown) =>
    new Promise<Answer<never>>((resolve, reject) => {
      const after = (run: () => void) => () => {
        waiting.splice(
          waiting.findIndex((one) => one === request),
          1,
        )
        run()
      }
      const request: Request = {
        name,
        answer: after(() => resolve({ state: 200, data: data as never })),
        refuse: after(() => resolve({ state: 255, msg: '', data: null as never })),
        drop: after(() => reject(new TransportFailure(''))),
      }
      waiting.push(request)
    })

  const state: GoodsState = newGoodsState({ productId: String(kinds[colour].productId), goodsId: '1' })
  const {
    page,
    result: goods,
    close,
  } = onPage(() =>
    useGoodsDetail(state, {
      goods: ({ productId }) => {
        const own = colours.find((one) => String(kinds[one].productId) === String(productId))!
        const data = {
          goodsId: 1,
          goodsName: '',
          state: 3,
          defaultProduct: productOf(own),
          specs: specsOf(own),
        } satisfies GoodsData
        return ask(`goods:${own}`, data)
      },
      product: (_, ids) => ask(`product:${ids}`, { defaultProduct: productOf(ids as Colour), specs: specsOf(ids) }),
      activity: (kind, { productId }) =>
        ask(`${kind}:${productId}`, {
          productId,
          ...(kind === 'seckill' && { state: 2, seckillPrice: 15 }),
          ...(kind === 'usual' && { state: 2, usualPrice: 8 }),
          ...(kind === 'preSell' && {
            type: 1,
            firstMoney: 5,
            startTime: '2020-01-01 00:00:00',
            endTime: '2099-01-01 00:00:00',
          }),
        }),
      stock: () => Promise.resolve({ state: 200, data: { stock: 3 } }),
    }),
  )
  onTestFinished(close)

  const load = () => void goods.getGoodsDetailDynamic().catch(() => {})
  const tap = (value: Colour) => void goods.selectSpecVal({ specId: 1, specValueId: value })
  const marked = () =>
    state.specs.flatMap((spec) => spec.specValueList.filter(isChosen).map((value) => value.specValueId))
  /** Settles the oldest request of this name. */
  const settle = async (name: string, how: 'answer' | 'refuse' | 'drop' = 'answer') => {
    const request = waiting.find((one) => one.name === name)
    if (!request) throw new Error(`no ${name} among ${waiting.map((one) => one.name).join()}`)
    request[how]()
    await idle()
  }
  return {
    show: () => (page.fire('show'), idle()),
    state,
    goods,
    waiting,
    load,
    tap,
    marked,
    settle,
    buys: () => [state.product?.getSpecValues, changePrice(state)],
  }
}

vi.useFakeTimers()
const idle = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

async function opened(colour: Colour = 'red') {
  const page = open(colour)
  page.load()
  while (page.waiting.length) await page.settle(page.waiting[0].name)
  return page
}

test('a chosen product replaces the former one only when the price of its activity has loaded, too', async () => {
  const page = await opened()
  page.tap('blue')
  expect([page.marked(), isSettling(page.state)]).toEqual([['blue'], true])
  await page.settle('product:blue')
  expect([page.buys(), isSettling(page.state)]).toEqual([['red', 10], true])
  await page.settle('seckill:2')
  expect([page.buys(), isSettling(page.state), page.state.seckillStock]).toEqual([['blue', 15], false, 3])
})

test.each([
  ['buys once the product and its price have loaded', ['product:blue', 'seckill:2'], ['blue 15']],
  ['buys nothing when the choice is refused', ['refuse product:blue'], []],
  ['buys nothing when the response is lost', ['drop product:blue'], []],
  ['is dropped by another choice', ['tap red', 'product:red'], []],
  ['is dropped when the sheet closes', ['close', 'product:blue', 'seckill:2'], []],
  ['is dropped when another page opens', ['cover', 'product:blue', 'seckill:2'], []],
  ['buys nothing when the price of the stay is lost', ['stay', 'product:blue', 'seckill:2', 'drop product:blue'], []],
])('a tap on "buy" right after a choice %s', async (_, steps, wanted) => {
  const page = await opened()
  const bought: string[] = []
  const show = ref(true)
  const {
    result: held,
    page: own,
    close,
  } = onPage(() =>
    useHeldTap(
      {
        show,
        choice: [() => chosenIds(page.state.specs), () => page.state.lostChoices],
        settling: () => isSettling(page.state),
      },
      () => bought.push(page.buys().join(' ')),
    ),
  )
  page.tap('blue')
  await idle()
  held.value = 'buy'
  for (const step of steps) {
    await idle()
    expect(bought).toEqual([])
    if (step === 'close') show.value = false
    else if (step === 'cover') own.fire('hide')
    else if (step === 'stay') page.goods.onChosen(() => void page.goods.selectSpecVal(null, false))
    else if (step === 'tap red') page.tap('red')
    else if (step.includes(' ')) await page.settle(step.split(' ')[1], step.split(' ')[0] as 'refuse')
    else await page.settle(step)
  }
  expect([bought, held.value]).toEqual([wanted, undefined])
  close()
})

test.each(['refuse', 'drop'] as const)('if a choice fails (%s), the product chosen before stays', async (how) => {
  const page = await opened('blue')
  page.tap('red')
  page.tap('green')
  await page.settle('product:red')
  await page.settle('product:green', how)
  expect([page.buys(), page.marked(), isSettling(page.state)]).toEqual([['blue', 15], ['blue'], false])
})

test('a choice made during a load wins; if that choice fails, the goods reload', async () => {
  const page = await opened()
  page.load()
  page.tap('blue')
  await page.settle('product:blue')
  await page.settle('seckill:2')
  await page.settle('goods:red')
  expect(page.buys()).toEqual(['blue', 15])

  page.load()
  page.tap('green')
  await page.settle('goods:blue')
  await page.settle('product:green', 'refuse')
  expect(page.waiting.map(({ name }) => name)).toEqual(['goods:blue'])
})

test('of two loads the newer one counts, even if its response arrives first', async () => {
  const page = await opened()
  page.load()
  kinds.red.productPrice = 12
  page.load()
  const [older, newer] = page.waiting
  newer.answer()
  older.answer()
  await idle()
  expect(page.buys()).toEqual(['red', 12])
  kinds.red.productPrice = 10
})

test.each(['load', 'choice'])('after a %s nothing can be bought until the activity price has loaded', async (step) => {
  const page = await opened(step === 'load' ? 'blue' : 'red')
  if (step === 'load') page.load()
  else page.tap('blue')
  await page.settle(page.waiting[0].name)
  await page.settle('seckill:2', 'drop')
  expect(isSettling(page.state)).toBe(true)
  await idle(2000)
  await page.show()
  await page.settle('seckill:2')
  expect([page.buys(), isSettling(page.state)]).toEqual([['blue', 15], false])
})

test('if the activity of a chosen product is refused, that of the former product does not stay', async () => {
  const page = await opened('blue')
  page.tap('green')
  await page.settle('product:green')
  await page.settle('preSell:3', 'refuse')
  expect([page.buys(), page.state.secKillInfo, page.state.preSellInfo]).toEqual([['green', 30], null, null])
})

test('the activity price of a link applies again when the product of the link is chosen again', async () => {
  const page = await opened()
  page.state.preParam = { ...page.state.preParam, promotionId: '9', promotionType: '106' }
  page.tap('green')
  await page.settle('product:green')
  await page.settle('preSell:3')
  expect(page.buys()).toEqual(['green', 5])
  page.tap('red')
  await page.settle('product:red')
  await page.settle('usual:1')
  expect(page.buys()).toEqual(['red', 8])
})

/** Random numbers from a seed, so that a failing sequence can be repeated. */
const dice = (seed: number) => (sides: number) => {
  seed = (seed * 48271) % 2147483647
  return seed % sides
}

test('whatever the order of taps, loads and responses, the buyer pays the price of the marked product', async () => {
  for (let seed = 1; seed <= 60; seed++) {
    const roll = dice(seed)
    const page = await opened(colours[roll(3)])
    const steps: string[] = []
    let wanted = page.marked()[0]
    for (let step = 0; step < 14 || page.waiting.length; step++) {
      const act = step < 14 ? roll(5) : 4
      if (act === 0) {
        wanted = colours[roll(3)]
        steps.push(`tap ${wanted}`)
        page.tap(wanted as Colour)
      } else if (act === 1) {
        steps.push('load')
        page.load()
      } else if (page.waiting.length) {
        const { name } = page.waiting[roll(page.waiting.length)]
        steps.push(name)
        await page.settle(name)
      }
      const [bought, price] = page.buys()
      if (isSettling(page.state)) continue
      expect([page.marked(), price], `${seed}: ${steps.join(', ')}`).toEqual([[bought], paid(bought as Colour)])
    }
    expect([page.buys()[0], isSettling(page.state)], `${seed}: ${steps.join(', ')}`).toEqual([wanted, false])
  }
})
