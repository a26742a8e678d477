/*
 * Checks how order state, gift state and side together decide what the giver and the receiver of a
 * gift can see and do: buttons, info rows, amounts, address and after-sale. Most cases build their
 * order with `giftIn`, so that only the two states and the side vary.
 */
import { expect, test } from 'vitest'
import { giftAfterSaleButtons } from '@/features/order/afterSale'
import { giverAmounts } from '@/features/order/amounts'
import { actions, giftBarButtons } from '@/features/order/buttons'
import { formatRoughly } from '@/features/order/countdown'
import { giftInfoRows } from '@/features/order/info'
import { lineOf, orderOf } from '@/features/order/testing'
import { openingKey, showsAddress } from './rules'

/**
 * `tradeSn` and `paymentName` are filled in so that a row missing from the receiver's list is
 * withheld, not merely empty.
 */
const giftIn = (orderState: number, giftState: number) =>
  orderOf({
    orderState,
    giftState,
    giftOrderType: 2,
    orderGiftVO: {},
    orderTypeValue: '普通订单',
    tradeSn: '7',
    paymentName: '余额',
  })

// Each row holds the order state, the gift state, the giver's buttons and the receiver's, in
// display order. An empty string means no buttons.
test.each([
  [20, 1, '退款 赠送', '赠送'],
  [20, 3, '退款 取消赠送 再送一份', '兑换'],
  [20, 4, '退款 支付运费 再送一份', ''],
  [30, 5, '再送一份', '延长收货 查看物流 确认收货'],
  [40, 5, '再送一份 查看物流', '查看物流 评价'],
  [60, 5, '', ''],
])(
  'in order state %i and gift state %i, the giver has the buttons "%s", the receiver "%s"',
  (state, giftState, ...expected) => {
    const bars = (['send', 'receive'] as const).map((side) => giftBarButtons(giftIn(state, giftState), side))
    expect(bars.map((bar) => bar.map((action) => actions[action].text).join(' '))).toEqual(expected)
  },
)

test('an order without a gift record has no gift buttons', () =>
  expect(giftBarButtons({ ...giftIn(20, 1), orderGiftVO: null }, 'send')).toEqual([]))

test('the receiver sees no payment data, and the giver sees no address', () => {
  const labels = (giftState: number, side: 'send' | 'receive') =>
    giftInfoRows(giftIn(20, giftState), side).map(({ label }) => label)
  expect(labels(5, 'receive')).toEqual(['配送方式', '发票', '订单编号'])
  expect(labels(2, 'send')).toEqual(['订单编号', '交易流水'])
  expect(giverAmounts(giftIn(20, 2))).toBeUndefined()
  expect(giverAmounts(giftIn(20, 4))?.total.label).toBe('实付款(不包含运费)')
  // For the receiver the gift state is enough; the giver would also need `showAddress` to be 1.
  expect([showsAddress(giftIn(20, 5), 'send'), showsAddress(giftIn(20, 5), 'receive')]).toEqual([false, true])
})

test('only the receiver can apply for an after-sale, and only once the gift is complete', () => {
  const applies = (giftState: number, side: 'send' | 'receive') =>
    giftAfterSaleButtons(giftIn(20, giftState), lineOf({ afsButton: 100 }), side).canApply
  // The second and third cases each change one condition of the first, the gift state or the side.
  expect([applies(5, 'receive'), applies(4, 'receive'), applies(5, 'send')]).toEqual([true, false, false])
})

// 93,930 seconds are 1 day, 2 hours, 5 minutes and 30 seconds; the 30 seconds are dropped and the
// minutes padded to two digits.
test('the countdown shows seconds only in the last minute', () =>
  expect([93_930_000, 45_000].map(formatRoughly)).toEqual(['1 天 2 小时 05 分钟 ', '45秒']))

test('a scanned code (`scene`) and a link open the same gift', () => {
  const key = { orderGiftId: '8', createTime: '2026-05-01 10:30:45' }
  // `scene` is encoded twice and holds both values around a comma, while a link's `createTime`
  // needs only one decoding, here of `%20`.
  expect(openingKey({ scene: encodeURIComponent(encodeURIComponent('8,2026-05-01 10:30:45')) })).toEqual(key)
  expect(openingKey({ ...key, createTime: '2026-05-01%2010:30:45' })).toEqual(key)
})
