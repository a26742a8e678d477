/*
 * Checks the fields that a page state yields for the order check, the order page and the cart.
 * `check` and `order` hold what the rows of the first table have in common, so a row lists only
 * what its case adds or replaces. The comparison is exact: a field that turns up unlisted fails
 * the row, unless its value is undefined, which `toEqual` ignores.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cartFields, checkFields, orderQuery } from './order'
import { goodsState, inActivity, NOW } from './testing'
import type { GoodsState, PinMode } from './state'

// Holds the date at `NOW`, so that the results do not depend on the day the tests run.
beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

const check = { isCart: false, productId: 11, number: 1, source: 1 }
/**
 * The promotion fields are empty strings, not absent, because `orderQuery()` presets them before
 * it spreads the link's activity over them.
 */
const order = {
  orderType: 1,
  goodsId: 1,
  productId: 11,
  numbers: 1,
  ifcart: 2,
  promotionId: '',
  promotionType: '',
  isVirtualGoods: 1,
}
/**
 * `desc` is here to show that it is dropped: `days` below is what must be sent. A price of '0.00'
 * stays.
 */
const stay = [
  { useDate: '2026-05-11', periodPrice: '88.00', desc: '明天' },
  { useDate: '2026-05-12', periodPrice: '0.00' },
]
const days = [
  { useDate: '2026-05-11', periodPrice: '88.00' },
  { useDate: '2026-05-12', periodPrice: '0.00' },
]
/**
 * Sets `spellTeamId` in each mode, so that the rows prove it is sent only for mode 3, joining a
 * group.
 */
const pin = (pinButState: PinMode) => inActivity('pin', { pinButState, spellTeamId: 70 })

// The first object belongs to the check, the second to the order page. A running activity reaches
// the check from the state, but the order page only if the link names it. That is why the ids are
// numbers in some rows and strings in others: the link's values replace those of the state.
// `isAloneBuy: false` appears only for the order page, since the check drops false values.
test.each<[string, GoodsState, object, object]>([
  ['no activity', goodsState(), { productPrice: 20 }, {}],
  ['a running activity', inActivity('seckill'), { productPrice: 12, promotionId: 7, promotionType: 104 }, {}],
  ['an announced activity', inActivity('presale announced'), { productPrice: 20 }, {}],
  ['buying alone in a pin group', pin(0), { productPrice: 20, isAloneBuy: true }, { isAloneBuy: true }],
  ['opening a pin group', pin(1), { productPrice: 14, promotionId: 7, promotionType: 102 }, { isAloneBuy: false }],
  [
    'joining a pin group',
    pin(3),
    { productPrice: 16, promotionId: 7, promotionType: 102, spellTeamId: 70 },
    { isAloneBuy: false, spellTeamId: 70 },
  ],
  [
    'a link with an ordinary activity price',
    goodsState({ preParam: { promotionId: '5', promotionType: '106', recommendType: '2' } }),
    { productPrice: 20, promotionId: '5', promotionType: '106' },
    { promotionId: '5', promotionType: '106', recommendType: '2' },
  ],
  [
    'a link to the running activity',
    inActivity('presale in full', { preParam: { promotionId: '7', promotionType: '103' } }),
    { productPrice: 18, promotionId: '7', promotionType: '103' },
    { promotionId: '7', promotionType: '103' },
  ],
  [
    'a link to an activity that has not begun',
    inActivity('presale announced', { preParam: { promotionId: '7', promotionType: '103' } }),
    { productPrice: 20 },
    {},
  ],
  [
    'a link to an activity that is over',
    goodsState({ preParam: { promotionId: '7', promotionType: '104' } }),
    { productPrice: 20 },
    {},
  ],
  [
    'a cash-back queue',
    goodsState({ preParam: { freeQueueId: '8', freeQueueActivity: '1', shareMemberId: '3' } }),
    { productPrice: 20, promotionId: '8', promotionType: 602, shareMemberId: '3' },
    { promotionId: '8', promotionType: 602, shareMemberId: '3' },
  ],
  [
    'a booked stay',
    goodsState({ calendarData: stay }),
    { productPrice: 20, productPeriodList: days, specValueIds: '5,6' },
    { productPeriodList: JSON.stringify(days), specValueIds: '5,6' },
  ],
  [
    'a red packet',
    goodsState({ preParam: { redPacketType: '1', promotionPacketId: '6', promotionPacketType: '109' } }),
    { productPrice: 20 },
    { redPacketType: '1', promotionId: '6', promotionType: '109' },
  ],
  [
    'a restaurant table',
    goodsState({ preParam: { qrCodeId: '4', storeId: '2' } }),
    { productPrice: 20, qrCodeId: '4' },
    { qrCodeId: '4', foodBuy: 2 },
  ],
  [
    'a topic and a live room',
    goodsState({ preParam: { isJinGang: '1', zhuangTiIds: '7,8', navigationId: '3', isLiving: '1', liveId: '40' } }),
    { productPrice: 20 },
    { isLiving: '1', liveId: '40', isJinGang: 1, zhuangTiIds: '7,8', navigationId: '3' },
  ],
])('fields of the order check and the order page: %s', (_, state, checked, handedOver) => {
  expect(checkFields(state)).toEqual({ ...check, ...checked })
  expect(orderQuery(state)).toEqual({ ...order, ...handedOver })
})

test('another specification is bought at its own price', () => {
  const state = pin(0)
  // In pin mode 0 the price comes from the current product, so choosing product 12 must send 25
  // instead of the default product's 20.
  state.choiceSpecDes = { ...state.defaultProduct!, productId: 12, productPrice: 25 }
  expect(checkFields(state)).toMatchObject({ productId: 12, productPrice: 25 })
})

// The live room row has a `storeId` that must not be sent, since only a table order carries it. Of
// five topics the fourth, '10', is sent, and of two the last, '8'. The text '0' in `isJinGang`
// must count as no topic, although a non-empty string is truthy.
test.each<[string, Partial<GoodsState>, object]>([
  ['ordinary goods', {}, {}],
  ['a gift', { isGift: true }, { cartType: 2 }],
  ['a restaurant table', { preParam: { qrCodeId: '4', storeId: '2' } }, { cartType: 3, storeId: '2' }],
  ['a live room', { preParam: { isLiving: '1', liveId: '40', storeId: '2' } }, { businessType: 2, businessKey: '40' }],
  [
    'a long topic chain',
    { preParam: { isJinGang: '1', zhuangTiIds: '7,8,9,10,11', navigationId: '3' } },
    { decoId: '10', navigationId: '3' },
  ],
  ['a short topic chain', { preParam: { isJinGang: '1', zhuangTiIds: '7,8' } }, { decoId: '8' }],
  ['topics with `isJinGang` 0', { preParam: { isJinGang: '0', zhuangTiIds: '7' } }, {}],
])('fields sent when goods are added to the cart: %s', (_, state, fields) => {
  expect(cartFields(goodsState(state))).toEqual({ productId: 11, number: 1, cartType: 1, ...fields })
})
