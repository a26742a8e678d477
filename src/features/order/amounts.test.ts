/*
 * Checks the price rows and the payment stages of orders. The first table compares only labels,
 * which covers both the choice of rows and their sequence. The second compares the titles of the
 * stage cards and which card is the current one. The sample presale and ladder group are shared by
 * both, and the cases override single fields.
 */
import { expect, test } from 'vitest'
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import { amountsOf } from './amounts'
import { stageCards } from './stages'
import { orderOf } from './testing'

/**
 * Joins the labels of the rows, with the total last. The case is spread after the defaults, so it
 * can replace them. An order without amounts gives `undefined` instead of a text.
 */
const shown = (order: Partial<BuyerOrder>) => {
  const amounts = amountsOf(orderOf({ fullDiscountAmount: '0.00', totalExpress: '6.00', ...order }))
  return amounts && [...amounts.rows, amounts.total].map(({ label }) => label).join(' ')
}
const presale = { orderSubState: 101, depositAmount: 5, needDepositAmount: 5, isAllPay: 0 }
const ladder = {
  orderSubState: 102,
  advanceDeposit: 5,
  needAdvanceDeposit: 5,
  remainAmount: '30.00',
  needRemainAmount: '30.00',
}

// A balance of 0 still shows the freight, because only a missing or empty balance hides it, but it
// turns the total from 需付款 into 实付款. The unpaid ladder group has no 满优惠 row because its discount
// is '0.00'.
test.each<[string, Partial<BuyerOrder>, string | undefined]>([
  ['unpaid', {}, '商品总额 满优惠 运费 实付款(含运费)'],
  [
    'paid, with discounts',
    { orderState: 20, storeVoucherAmount: 3, lotteryAmount: 2, redPacketType: 1 },
    '商品合计 满优惠 运费 网店墟券 现金红包支付 实付款(含运费)',
  ],
  ['paid booking, without freight', { orderState: 20, isVirtualGoods: 5 }, '商品合计 满优惠 实付款'],
  ['incomplete gift, without freight', { orderState: 20, giftOrderType: 2, giftState: 4 }, '商品合计 满优惠 实付款'],
  [
    'complete gift, with freight',
    { orderState: 20, giftOrderType: 2, giftState: 5 },
    '商品合计 满优惠 运费 实付款(含运费)',
  ],
  [
    'presale, deposit due',
    { orderType: 103, orderSubState: 101, presellInfo: { ...presale, remainAmount: '30.00' } },
    '满优惠 运费 需付款',
  ],
  [
    'presale without a balance',
    { orderType: 103, orderSubState: 102, presellInfo: { ...presale, remainAmount: 0 } },
    '满优惠 运费 实付款',
  ],
  ['ladder group, balance due', { orderType: 105, orderSubState: 102, ladderGroupDetailInfo: ladder }, '运费 需付款'],
  ['paid ladder group, no amounts', { orderType: 105, orderState: 20 }, undefined],
])('amounts shown for an order: %s', (_, order, labels) => expect(shown(order)).toBe(labels))

test('a cancelled order says why its coupon was not returned; an unpaid order says nothing about it', () => {
  // The platform coupon is the only discount set here, so its row is the last one.
  const order = { platformVoucherAmount: 3, returnPlatformCouponState: 2 }
  const rowOf = (orderState: number) => amountsOf(orderOf({ ...order, orderState }))!.rows.at(-1)
  expect(rowOf(0)).toMatchObject({ label: '平台墟券', returned: '无法退回墟券', why: '因用券商品未全部退回' })
  // Before payment, no return note is spread into the row, so the key itself is absent.
  expect(rowOf(10)).not.toHaveProperty('returned')
})

// The last column is the index of the current card, counted from 0. It is -1 when everything is
// paid and no card is current.
test.each<[string, Partial<BuyerOrder>, string[], number]>([
  ['presale, deposit due', { orderType: 103, presellInfo: presale }, ['阶段1：等待买家付款', '阶段2：未开始'], 0],
  [
    'presale, balance not open yet',
    { orderType: 103, presellInfo: { ...presale, orderSubState: 102, remainStartTime: '5月2日' } },
    ['阶段1：已完成', '阶段2：5月2日开始付尾款'],
    1,
  ],
  [
    'ladder group, balance due',
    { orderType: 105, ladderGroupDetailInfo: ladder },
    ['阶段1：已完成', '阶段2：等待买家付款'],
    1,
  ],
  [
    'ladder group, balance not calculated yet',
    { orderType: 105, ladderGroupDetailInfo: { ...ladder, depositRemainTime: 9 } },
    ['阶段1：已完成', '尾款生成中'],
    1,
  ],
  [
    'ladder group, all paid',
    { orderType: 105, ladderGroupDetailInfo: { ...ladder, orderSubState: 103 } },
    ['阶段1：已完成', '阶段2：已完成'],
    -1,
  ],
])('payment stages: %s', (_, order, titles, current) => {
  const cards = stageCards(orderOf(order))
  expect(cards.map(({ title }) => title)).toEqual(titles)
  expect(cards.findIndex(({ is_cur }) => is_cur)).toBe(current)
})
