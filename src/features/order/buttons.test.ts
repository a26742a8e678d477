/*
 * Checks which buttons an order offers in the list and on its own page, and in which sequence.
 * Each case changes a few fields of a default unpaid order and compares the button texts, joined
 * by spaces. The two views have different rules, so the same order can give different results in
 * each.
 */
import { expect, test } from 'vitest'
import type { BuyerOrder, OrderRow } from '@/api/business/front/orderInfo'
import { actions, detailButtons, listButtons, type Action } from './buttons'
import { orderOf, rowOf } from './testing'

/**
 * Keeps the sequence, so a case also fails if the right buttons come in the wrong order.
 */
const texts = (offers: Action[]) => offers.map((action) => actions[action].text).join(' ')

const balance = { orderSubState: 102 }
/**
 * Above 0, `depositRemainTime` means that the balance is not calculated yet, which hides the pay
 * button: 5 hides it, 0 shows it.
 */
const ladder = (depositRemainTime: number) => ({
  orderSubState: 102,
  advanceDeposit: 5,
  needAdvanceDeposit: 5,
  depositRemainTime,
})
/**
 * A `remainEndTime` of 60 alone would block payment on the order page. `isStartRemainPay`
 * overrides it.
 */
const presale = (isStartRemainPay: boolean) => ({
  orderSubState: 102,
  depositAmount: 5,
  needDepositAmount: 5,
  isStartRemainPay,
  remainEndTime: 60,
})
const gift = (orderState: number, giftState = 0) => ({ giftOrderType: 2, orderState, giftState })

// A booking code removes 取消订单 from a paid booking and leaves only 核销码. The complete gift has no
// button here, although its order page offers 再送一份.
test.each<[string, Partial<OrderRow>, string]>([
  ['unpaid', {}, '修改地址 取消订单 立即支付'],
  ['unpaid, ordered at a table', { isQrCodeOrder: 1 }, '取消订单 立即支付'],
  [
    'ladder group, balance not calculated yet',
    { orderType: 105, ...balance, depositRemainTime: 5 },
    '修改地址 取消订单',
  ],
  ['ladder group, balance due', { orderType: 105, ...balance, depositRemainTime: 0 }, '修改地址 取消订单 立即支付'],
  [
    'presale, balance payable only on the order page',
    { orderType: 103, ...balance, remainEndTime: 5 },
    '修改地址 取消订单',
  ],
  ['paid booking', { orderState: 20, isVirtualGoods: 5 }, '取消订单'],
  ['confirmed booking', { orderState: 20, isVirtualGoods: 5, showPeriodCode: true }, '核销码'],
  ['order with the `state` 9, which has no buttons', { state: 9 }, ''],
  ['shipped', { orderState: 30 }, '查看物流 确认收货'],
  ['completed', { orderState: 40 }, '查看物流 评价'],
  ['evaluated', { orderState: 40, evaluateState: 3 }, '查看物流 删除订单'],
  ['cancelled', { orderState: 0 }, '删除订单'],
  ['unpaid gift', gift(10), '取消订单 立即支付'],
  ['paid gift', gift(20, 1), '退款 赠送'],
  ['given gift', gift(20, 2), '退款 取消赠送'],
  ['gift, freight due', gift(20, 4), '退款 支付运费'],
  ['complete gift', gift(20, 5), ''],
])('buttons in the order list: %s', (_, row, expected) => {
  expect(texts(listButtons(rowOf(row)))).toBe(expected)
})

// A booking code replaces the whole set of buttons, so the completed order loses 查看物流 and 评价.
// Without `deliverTime`, none of the rules for shipped orders holds. A cancelled gift has the
// state 0, below the range of the gift rules, so it gets its delete button from the ordinary ones.
test.each<[string, Partial<BuyerOrder>, string]>([
  ['unpaid', {}, '取消订单 修改地址 立即支付'],
  ['unpaid, to be picked up', { userDeliveryType: 2 }, '取消订单 立即支付'],
  ['unpaid virtual goods', { isVirtualGoods: 2 }, '取消订单 立即支付'],
  [
    'ladder group, balance not calculated yet',
    { orderType: 105, ...balance, ladderGroupDetailInfo: ladder(5) },
    '取消订单 修改地址',
  ],
  ['presale, balance not open yet', { orderType: 103, ...balance, presellInfo: presale(false) }, '取消订单 修改地址'],
  ['presale, balance due', { orderType: 103, ...balance, presellInfo: presale(true) }, '取消订单 修改地址 立即支付'],
  ['completed, with a booking code', { showPeriodCode: 1, orderState: 40 }, '核销码'],
  ['shipped, without a shipping time', { orderState: 30 }, ''],
  ['shipped', { orderState: 30, deliverTime: '2026' }, '延长收货 查看物流 确认收货'],
  ['shipped, receipt already postponed', { orderState: 30, deliverTime: '2026', delayDays: 3 }, '查看物流 确认收货'],
  ['shipped booking', { orderState: 30, deliverTime: '2026', isVirtualGoods: 5 }, '确认收货'],
  ['evaluated', { orderState: 40, evaluateState: 3 }, '查看物流'],
  ['closed', { orderState: 50 }, '删除订单'],
  ['in after-sale', { orderState: 60, deliverTime: '2026' }, '查看物流'],
  ['given gift', gift(20, 2), '退款 取消赠送'],
  ['complete gift', gift(20, 5), '再送一份'],
  ['cancelled gift', gift(0), '删除订单'],
])('buttons on the order page: %s', (_, order, expected) => {
  expect(texts(detailButtons(orderOf(order)))).toBe(expected)
})

// The gift returns from `detailButtons` before the step that removes the pay button, so
// `isPayOver` has no effect on it.
test('after the time for a deposit is over, only a gift order still has a pay button', () => {
  expect(texts(detailButtons(orderOf(), true))).toBe('取消订单 修改地址')
  expect(texts(detailButtons(orderOf(gift(10)), true))).toBe('取消订单 立即支付')
})
