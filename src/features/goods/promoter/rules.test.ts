/*
 * Checks that the buttons, prices and order fields of the promoters' page agree for one and the
 * same state. Each test builds a state with a helper, in some cases opens the popup to set a pin
 * mode, and then reads what the bar, the popup, the order check and the order page make of it. The
 * cases also pin down when the activity of the link wins over the product's own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { orderQuery } from '../order'
import { headPrice } from '../popup'
import type { OpenMode } from '../state'
import { editNum } from '../quantity'
import { goodsState, inActivity, NOW, type Activity } from '../testing'
import { barButtons, finalButtons, openPopup } from './buttons'
import { checkFields, rules } from './rules'
import { entryOf } from './source'

// Fake timers are not switched on here, so this replaces only the date while real timers keep
// running. The reset below gives the real date back.
beforeEach(() => void vi.setSystemTime(NOW))
afterEach(() => void vi.useRealTimers())

const SHARE = '分享赚¥2.50'
const texts = (buttons: { text: string }[]) => buttons.map(({ text }) => text).join(' ')

// The columns after the activity are the bar, the popup, the shown price and the checked price.
// They differ only for the pin group: the page shows 14, but the order check must get the group
// price of 16.
test.each<[Activity, string, string, number, number]>([
  ['seckill', `立即秒杀 ${SHARE}`, '立即秒杀', 12, 12],
  ['seckill announced', `立即购买 ${SHARE}`, '立即购买', 20, 20],
  ['activity price announced', `立即购买 ${SHARE}`, '立即购买', 20, 20],
  ['presale by deposit', `立即付定金 ${SHARE}`, '立即付定金', 3, 3],
  ['presale in full', `立即支付 ${SHARE}`, '立即购买', 18, 18],
  ['ladder', `立即购买 ${SHARE}`, '立即付定金', 4, 4],
  ['pin', '去开团 分享赚佣金', '去开团', 14, 16],
])('bar, popup, shown price and checked price on the promoters’ page in the activity "%s"', (activity, ...expected) => {
  const state = inActivity(activity, {}, { commission: 2.5 })
  const bar = barButtons(state)
  // The popup opens in the mode of the first bar button, as after a tap on it.
  openPopup(state, bar[0].popup?.mode)
  expect([texts(bar), texts(finalButtons(state)), headPrice(state), checkFields(state).productPrice]).toEqual(expected)
})

// The state holds team 5 in all three rows, so the exact comparison below also proves that the
// team reaches the order check only when joining a group.
test.each<[OpenMode, object, object]>([
  ['pinAlone', { isAloneBuy: true }, { isAloneBuy: true }],
  ['pinLeague', {}, { isAloneBuy: false }],
  ['joinLeague', { spellTeamId: 5 }, { isAloneBuy: false, spellTeamId: 5 }],
])('fields of the order check and the order page for a pin group opened in the mode "%s"', (mode, checked, handed) => {
  const state = inActivity('pin', { spellTeamId: 5, currentSpecNum: 2 })
  openPopup(state, mode)
  const common = { isCart: false, source: 1, productId: 11, promotionId: 7, promotionType: 102 }
  expect(checkFields(state)).toEqual({ ...common, number: 2, productPrice: 16, ...checked })
  expect(orderQuery(state)).toMatchObject(handed)
})

// The state's product is 11. A link for 11 passes on its own "9" as a string, while a link for 12
// is ignored in favour of the state's activity 7.
test.each([
  ['the link’s product names the link’s seckill', '11', '9'],
  ['another product names its own seckill', '12', 7],
])('the order check for %s', (_, productId, promotionId) => {
  const state = inActivity('seckill', { preParam: { productId, promotionId: '9', promotionType: '104' } })
  expect(checkFields(state)).toMatchObject({ productPrice: 12, promotionId })
})

test('without a pin mode the popup offers only to buy alone, and the tap sets that mode', () => {
  expect(finalButtons(inActivity('pin'))).toMatchObject([{ text: '单独买', pin: 0 }])
})

test('a sold-out seckill can still be shared, but its popup does not open', () => {
  const state = inActivity('seckill', {}, { productStock: 0, commission: 2.5 })
  expect([texts(barButtons(state)), openPopup(state)]).toEqual([`已抢完 ${SHARE}`, false])
})

// The quantity goes from 1 to 2 although the seckill has 1 left. Without `productStockOnly` the
// lower stock would keep it at 1.
test('in a seckill only the stock of the product limits the quantity, not that of the seckill', () => {
  const secKillInfo = { state: 2, seckillPrice: 12, productPrice: 20, seckillStock: 1 }
  const state = inActivity('seckill', { rules, secKillInfo })
  expect([editNum(state, 'add'), state.currentSpecNum]).toEqual(['', 2])
})

// `entryOf` drops both "0" values and the queue's key, so neither result can name an activity.
test('a link with the activity "0" or with a cash-back queue gives the order no activity', () => {
  const state = goodsState({ preParam: entryOf({ promotionId: '0', promotionType: '0', freeQueueId: '9' }) })
  expect(checkFields(state)).not.toHaveProperty('promotionId')
  expect(orderQuery(state)).toMatchObject({ promotionId: '', promotionType: '' })
})
