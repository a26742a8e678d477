/*
 * Checks which buttons, prices and tags a buyer sees for goods in various states. `offers()` runs
 * the bar, the popup and the two price functions on one state in that order, because `openPopup()`
 * writes the modes that `finalButtons()` and `headPrice()` read afterwards. The first two tables
 * compare button texts joined by spaces, so the order of the buttons counts too. The other tests
 * cover the pin modes, the stock check, the estimated price and the countdown.
 */
import { expect, test } from 'vitest'
import { changePrice, goodLowPrice, hasEstimate, secondsLeft, showActiveYuGu } from './activity'
import { finalButtons, headPrice, openPopup, tagsOf } from './popup'
import { barButtons } from './storefront/bar'
import { activities, goodsState, inActivity, NOW, type Activity } from './testing'
import type { GoodsState, OpenMode } from './state'

const texts = (buttons: { text: string }[]) => buttons.map(({ text }) => text).join(' ')

/** Returns the bar's buttons, those of the popup that the last one opens, the shown price and the checked price. */
function offers(state: GoodsState) {
  const bar = barButtons(state)
  // If the last button has no `popup`, the mode is undefined and `openPopup()` requires stock, as
  // it does for 'buy'. A refusal leaves `false` in place of the popup's texts.
  const opened = openPopup(state, bar.at(-1)?.popup?.mode)
  return [texts(bar), opened && texts(finalButtons(state)), headPrice(state), changePrice(state)]
}

const PLAIN = '赠送 加入购物车 立即购买'

// The two prices can differ. `headPrice()` shows the product's own 20 while an activity price is
// only announced, although `changePrice()` gives 15. In the running pin group the last button
// leads to opening a group, so the popup shows the leader's 14, while `changePrice()` gives the 16
// for joining.
test.each<[Activity, ...ReturnType<typeof offers>]>([
  ['seckill', '赠送 立即秒杀', '立即秒杀', 12, 12],
  ['seckill announced', PLAIN, '立即购买', 20, 20],
  ['activity price announced', PLAIN, '立即购买', 20, 15],
  ['activity price over', PLAIN, '立即购买', 20, 15],
  ['presale by deposit', '立即付定金', '立即付定金', 3, 3],
  ['presale in full', '立即支付', '立即购买', 18, 18],
  ['presale announced', PLAIN, '立即购买', 20, 20],
  ['ladder', '立即付定金', '立即付定金', 4, 4],
  ['pin', '单独买 去开团', '去开团', 14, 16],
  ['pin announced', PLAIN, '立即购买', 20, 20],
])('bar, popup and prices of goods in the activity "%s"', (activity, ...expected) => {
  expect(offers(inActivity(activity))).toEqual(expected)
  // A product stock of 0 leaves a single notice in the bar. A seckill whose own `seckillStock` is
  // 0 differs: in the next table it keeps '赠送' beside '已抢光', and its popup still offers to buy.
  const bar = texts(barButtons(inActivity(activity, {}, { productStock: 0 })))
  expect(bar).toBe(activity === 'seckill' ? '已抢光' : '库存不足')
})

// An empty string for the popup means that it opened without buttons: goods for display or paid at
// the shop get one only in the mode 'buy'. `false` would mean that it did not open.
test.each<[string, GoodsState, string, string | false]>([
  ['goods that are no longer sold', goodsState({}, {}, { state: 5 }), '商品已下架', '商品已下架'],
  ['sold-out goods', goodsState({}, { productStock: 0 }), '库存不足', '库存不足'],
  ['a seckill without pieces left', inActivity('seckill', { seckillStock: 0 }), '赠送 已抢光', '立即秒杀'],
  ['goods for display only', goodsState({}, {}, { isVirtualGoods: 3 }), '展示商品', ''],
  ['goods paid at the shop', goodsState({}, {}, { isVirtualGoods: 4 }), '线下购买商品', ''],
  ['virtual goods', goodsState({}, {}, { isVirtualGoods: 2 }), '立即购买', '立即购买'],
  ['ordering at a restaurant table', goodsState({ preParam: { qrCodeId: '3' } }), '加入购物车 立即购买', '立即购买'],
  ['spending a red packet', goodsState({ preParam: { redPacketType: '1' } }), '立即购买', '立即购买'],
  [
    'a cash-back queue',
    goodsState({ showEntrance: true, spreaderAmount: 3.5 }),
    '赠送 分享赚¥3.50 立即购买',
    '立即购买',
  ],
  [
    'a cash-back queue in a shared link',
    goodsState({ showEntrance: true, spreaderAmount: 3.5, preParam: { shareMemberId: '9' } }),
    '赠送 立即购买',
    '立即购买',
  ],
])('buttons of the bar and the popup: %s', (_, state, bar, popup) => {
  expect(offers(state).slice(0, 2)).toEqual([bar, popup])
})

test.each<[OpenMode, string]>([
  ['pinAlone', '单独买:20'],
  ['pinLeague', '去开团:14'],
  ['', '单独买:20 去开团:14'],
  ['joinLeague', '去参团:16'],
])('the popup of a pin group opened in the mode "%s" offers %s', (mode, expected) => {
  const state = inActivity('pin')
  openPopup(state, mode)
  expect(
    finalButtons(state)
      .map(({ text, price }) => `${text}:${price}`)
      .join(' '),
  ).toBe(expected)
})

test('before a pin group starts, the popup opened to buy offers "立即购买", even if it was last opened to add', () => {
  const state = inActivity('pin announced')
  // Leaves 'add' in `showSpecModelType`. The next call has to reset it to '', or `plainButtons()`
  // would offer '加入购物车'.
  openPopup(state, 'add')
  openPopup(state)
  expect(texts(finalButtons(state))).toBe('立即购买')
  expect(tagsOf(state)).toEqual([])
})

test('the popup opens to buy only if the loaded or the chosen product is in stock, and always to add', () => {
  // Takes a function, so that each mode starts from a state of its own: `openPopup()` changes the
  // one it gets.
  const opens = (state: () => GoodsState) =>
    (['buy', undefined, 'add', ''] as const).map((mode) => openPopup(state(), mode))
  expect(opens(() => goodsState({}, { productStock: 0 }))).toEqual([false, false, true, true])
  // The default product still has no stock here. The 4 pieces of the chosen one are enough to open
  // the popup.
  const choiceSpecDes = { productId: 12, productPrice: 25, productStock: 4 }
  expect(opens(() => goodsState({ choiceSpecDes }, { productStock: 0 }))).toEqual([true, true, true, true])
})

test('the estimated price is shown only if it is below the lowest price on the page', () => {
  const told = (activity: Activity, finalPrice: number) => {
    const state = inActivity(activity, { finalPrice })
    return [goodLowPrice(state), hasEstimate(state), showActiveYuGu(state)]
  }
  expect(told('seckill', 12)).toEqual([12, false, true])
  expect(told('pin', 13)).toEqual([14, true, true])
  expect(told('ladder', 0)).toEqual([20, true, false])
  expect(told('presale by deposit', 1)[2]).toBe(false)
  expect(told('presale in full', 1)[2]).toBe(true)
})

test('before a seckill starts the product’s own price applies, even if the record has a `usualPrice` of null', () => {
  const { secKillInfo } = activities['seckill announced'][1]
  // Spreading copies the record, so the shared `activities` entry stays unchanged for the other
  // tests.
  expect(changePrice(inActivity('seckill announced', { secKillInfo: { ...secKillInfo, usualPrice: null } }))).toBe(20)
})

test('the countdown of an ordinary activity price runs to its start, then to its end, and never below zero', () => {
  const info = {
    ...activities['activity price announced'][1].secKillInfo,
    startTime: '2026-05-10 12:01:00',
    endTime: '2026-05-10 13:00:00',
  }
  expect([1, 2].map((state) => secondsLeft({ ...info, state }, NOW))).toEqual([60, 3600])
  // 90 seconds after `NOW` the start is 30 seconds past, and the result is 0 instead of -30.
  expect(secondsLeft({ ...info, state: 1 }, NOW + 90_000)).toBe(0)
})
