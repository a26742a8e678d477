import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { editNum } from './quantity'
import { goodsState, inActivity, NOW } from './testing'
import type { GoodsState, NumAction } from './state'

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

const SHORT = '您添加的库存不足'
const LIMITED = '购买数量不能超过限购数量哦'

const plain = () => goodsState({}, { productStock: 5 })
const virtual = () => goodsState({ userIsVirtually: true }, { productStock: 5 })
const seckill = (more: object) => () =>
  inActivity('seckill', {
    secKillInfo: { state: 2, seckillPrice: 12, productPrice: 20, productStock: 50, seckillStock: 8, ...more },
  })
const bargain = (limit: number) => () =>
  goodsState({ preParam: { bargainGoodsId: '4' }, bargainGoods_limitNum: limit }, { productStock: 2000 })

test.each<[string, () => GoodsState, NumAction, number | string, number, boolean, string]>([
  ['one more', plain, 'add', 4, 5, false, ''],
  ['beyond the stock', plain, 'add', 5, 5, true, SHORT],
  ['one less', plain, 'reduce', 5, 4, false, ''],
  ['never none', plain, 'reduce', 1, 1, false, ''],
  ['a fraction', plain, 'edit', '2.5', 1, false, ''],
  ['a stray letter', plain, 'edit', '3a', 3, false, ''],
  ['nothing', plain, 'edit', '', 1, false, ''],
  ['zero', plain, 'edit', '0', 1, false, ''],
  ['more than there is', plain, 'edit', '80', 5, true, SHORT],
  ['a virtual member', virtual, 'edit', '80', 80, false, ''],
  ['up to the limit', seckill({ upperLimit: 5 }), 'add', 4, 5, false, ''],
  ['beyond the limit', seckill({ upperLimit: 5 }), 'add', 5, 5, true, LIMITED],
  ['exactly the limit', seckill({ upperLimit: 5 }), 'edit', '5', 5, true, ''],
  ['exactly what is left', seckill({}), 'edit', '8', 8, true, ''],
  ['what a seckill leaves open', seckill({ productStock: null, seckillStock: null }), 'add', 4, 5, false, ''],
  ['a limit above the seckill stock', seckill({ upperLimit: 9 }), 'edit', '30', 8, true, SHORT],
  ['a special price with a limit', bargain(2), 'add', 2, 2, true, LIMITED],
  ['a special price without one', bargain(-1), 'edit', '1500', 999, true, ''],
])('changing the quantity: %s', (_, make, action, typed, quantity, stuck, told) => {
  const state = make()
  state.currentSpecNum = typed
  const text = editNum(state, action)
  expect([state.currentSpecNum, state.noEdit, text]).toEqual([quantity, stuck, told])
})
