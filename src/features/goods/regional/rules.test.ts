/*
 * Checks the regional page's own quantity, price, button and query rules. The tests for
 * specifications pass the same terms through `loadedGoods` and `chosenProduct`, since the two keep
 * different parts of them and the buttons and activities follow from that. The clock is fixed so
 * that announced and running activities stay apart.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Product } from '@/api/goods/front/goods'
import { goodsState, inActivity, NOW } from '../testing'
import { barButton, rules } from './rules'
import { chosenProduct, entryOf, loadedGoods } from './source'

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

const priced = { usualPrice: 15 } as Partial<Product>

// A quantity cut down to the stock or to 999 gives no message. Only input that is not a whole
// number above 0 does, and it becomes 1. The virtual member in the state shows that this page
// grants no exception from the stock.
test.each([
  [3, 3, 'add', 3, ''],
  [3, '5', 'edit', 3, ''],
  [5000, '1200', 'edit', 999, ''],
  [9, 1, 'reduce', 1, ''],
  [9, '0', 'edit', 1, '商品库存不足'],
  [9, '-2', 'edit', 1, '商品库存不足'],
  [99, '1.5', 'edit', 1, '商品库存不足'],
  [9, '', 'edit', 1, '商品库存不足'],
] as const)(
  'with %i in stock and a quantity of %j, the action "%s" sets it to %i',
  (productStock, currentSpecNum, action, quantity, told) => {
    const state = goodsState({ currentSpecNum, userIsVirtually: true }, { productStock })
    expect([rules.editNum(state, action), state.currentSpecNum]).toEqual([told, quantity])
  },
)

// The running seckill cuts 7 to its limit of 2, not to its stock of 1, which this page does not
// count. Before the start, 7 stays.
test('an activity limits the quantity only while it is running', () => {
  const quantities = (['seckill', 'seckill announced'] as const).map((activity) => {
    const state = inActivity(activity, { currentSpecNum: 7 })
    state.secKillInfo = { ...state.secKillInfo!, upperLimit: 2, seckillStock: 1 }
    rules.editNum(state, 'edit')
    return state.currentSpecNum
  })
  expect(quantities).toEqual([2, 7])
})

// Activities not yet running are checked at the usual price of 15. The link's 90 and 106 go along
// in every row.
test.each([
  ['seckill', 12],
  ['presale by deposit', 3],
  ['seckill announced', 15],
  ['presale announced', 15],
  ['pin announced', 15],
] as const)(
  'in the activity "%s" the order check gets the price %i and the activity of the link',
  (activity, productPrice) => {
    const state = inActivity(activity, { preParam: { promotionId: '90', promotionType: '106' } }, priced)
    expect(rules.checkFields(state)).toMatchObject({ productPrice, promotionId: '90', promotionType: '106' })
  },
)

test('the stock and the type of the activity apply only after a specification was chosen', () => {
  const state = goodsState({}, { promotionId: 7, promotionType: 104 })
  const terms = { usualPrice: 15, promotionType: 104, productStock: 0 }
  const goods = state.goodsData!
  // Loading takes only the usual price from the terms, so their stock of 0 has no effect yet.
  state.defaultProduct = loadedGoods(goods, terms).defaultProduct
  expect([barButton(state).text, rules.activitiesOf(state.product!)]).toEqual(['立即购买', []])
  // Choosing also takes over stock and type, which makes the same product sold out.
  state.choiceSpecDes = chosenProduct(goods, terms).defaultProduct
  expect([barButton(state).text, rules.activitiesOf(state.product!)]).toEqual(['库存不足', ['seckill']])
  // A missing mode counts as "buy" and is refused like it, while the empty mode still opens the
  // popup.
  expect([rules.openPopup(state, 'buy'), rules.openPopup(state), rules.openPopup(state, '')]).toEqual([
    false,
    false,
    true,
  ])
  // The type in the terms replaces the product's 104, and 106 leads to no activity to load.
  expect(rules.activitiesOf(chosenProduct(goods, { ...terms, promotionType: 106 }).defaultProduct)).toEqual([])
})

// The two buttons test the same facts in opposite order.
test('sold-out goods for display only have the button "展示商品" in the bar and "库存不足" in the popup', () => {
  const state = goodsState({}, { productStock: 0 }, { isVirtualGoods: 3 })
  expect([barButton(state).text, rules.finalButtons(state)[0].text]).toEqual(['展示商品', '库存不足'])
})

// The commas in the code are encoded twice, and its third part becomes the promoter in place of
// `u`.
test('product, goods and promoter of a scanned code replace those of the query', () => {
  expect(entryOf({ scene: '11%252C1%252C77', productId: '5', u: '9', qrCodeId: '3', promotionId: '90' })).toEqual({
    preParam: { productId: '11', goodsId: '1', promotionId: '90' },
    spreaderMemberId: '77',
  })
})
