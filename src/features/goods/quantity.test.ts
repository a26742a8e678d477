/*
 * Checks `editNum` through its three effects: the new quantity, whether "+" is greyed, and the
 * message returned. Each row names a function that builds a state, the action and the quantity
 * before it, followed by these three results. The states cover plain goods, a seckill and
 * special-price goods, which take different paths through the limits.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { editNum } from './quantity'
import { goodsState, inActivity, NOW } from './testing'
import type { GoodsState, NumAction } from './state'

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

const SHORT = '您添加的库存不足'
const LIMITED = '购买数量不能超过限购数量哦'

/**
 * These are functions because the table is read before `beforeEach` runs. Each state is thus built
 * fresh, after the clock has been set.
 */
const plain = () => goodsState({}, { productStock: 5 })
const virtual = () => goodsState({ userIsVirtually: true }, { productStock: 5 })
/**
 * Product stock 50 and seckill stock 8 differ on purpose: the lower one counts, so typing 30 with
 * a limit of 9 gives 8 and the stock message.
 */
const seckill = (more: object) => () =>
  inActivity('seckill', {
    secKillInfo: { state: 2, seckillPrice: 12, productPrice: 20, productStock: 50, seckillStock: 8, ...more },
  })
const choosing = () => goodsState({ choosing: true }, { productStock: 5 })
/**
 * A stock of 2000 lies above the general maximum of 999, so that maximum can show. A limit of -1
 * counts as no limit, and 1500 becomes 999 without a message.
 */
const bargain = (limit: number) => () =>
  goodsState({ preParam: { bargainGoodsId: '4' }, bargainGoods_limitNum: limit }, { productStock: 2000 })

test.each<[string, () => GoodsState, NumAction, number | string, number, boolean, string]>([
  ['"+" adds one', plain, 'add', 4, 5, false, ''],
  ['"+" stops at the stock', plain, 'add', 5, 5, true, SHORT],
  ['the stock of the former product does not limit the next one', choosing, 'add', 5, 6, false, ''],
  ['"-" takes one away', plain, 'reduce', 5, 4, false, ''],
  ['"-" stops at 1', plain, 'reduce', 1, 1, false, ''],
  ['a typed fraction becomes 1', plain, 'edit', '2.5', 1, false, ''],
  ['a typed letter is ignored', plain, 'edit', '3a', 3, false, ''],
  ['an empty field becomes 1', plain, 'edit', '', 1, false, ''],
  ['a typed 0 becomes 1', plain, 'edit', '0', 1, false, ''],
  ['a typed number above the stock becomes the stock', plain, 'edit', '80', 5, true, SHORT],
  ['a virtual member may exceed the stock', virtual, 'edit', '80', 80, false, ''],
  ['"+" up to the limit of a seckill', seckill({ upperLimit: 5 }), 'add', 4, 5, false, ''],
  ['"+" stops at the limit of a seckill', seckill({ upperLimit: 5 }), 'add', 5, 5, true, LIMITED],
  ['typing exactly the limit greys "+"', seckill({ upperLimit: 5 }), 'edit', '5', 5, true, ''],
  ['typing exactly the stock of a seckill greys "+"', seckill({}), 'edit', '8', 8, true, ''],
  [
    'a seckill without a stock of its own uses the stock of the product',
    seckill({ productStock: null, seckillStock: null }),
    'add',
    4,
    5,
    false,
    '',
  ],
  ['the stock of a seckill counts if it is below the limit', seckill({ upperLimit: 9 }), 'edit', '30', 8, true, SHORT],
  ['"+" stops at the limit of special-price goods', bargain(2), 'add', 2, 2, true, LIMITED],
  ['the quantity of special-price goods stops at 999', bargain(-1), 'edit', '1500', 999, true, ''],
])('changing the quantity: %s', (_, make, action, typed, quantity, stuck, told) => {
  const state = make()
  // `editNum` takes the quantity from the state, so the typed value must be there before the call.
  state.currentSpecNum = typed
  const text = editNum(state, action)
  expect([state.currentSpecNum, state.noEdit, text]).toEqual([quantity, stuck, told])
})
