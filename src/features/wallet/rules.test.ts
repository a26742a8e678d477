/*
 * Checks the wallet's rules as plain functions: what the wallet offers, how balance changes and
 * red packets appear, and how amounts for recharges and withdrawals are corrected. The tables
 * concentrate on limits, rounding and missing values.
 */
import { expect, test } from 'vitest'
import type { GoodsPacket } from '@/api/promotion/front/adRedPacket'
import { CASH, coinFlow, GOODS, isUsable, packetFlow, placeToUse } from './packets/rules'
import { checkAmount } from './recharge/rules'
import { logRow, walletOffers } from './rules'
import { checkWithdrawal, feePreview, filterAmount } from './withdrawal/rules'

// The first two rows show that iOS loses `wechat` and gains `accounts`. A virtual member has
// neither `withdraw` nor `accounts`, and the settings may be texts, numbers or missing.
test.each([
  [['1', 1, '1'], false, false, 'recharge wechat alipay withdraw'],
  [['1', '1', '1'], true, false, 'recharge alipay withdraw accounts'],
  [['0', '1', ''], true, false, ''],
  [['1', '0', '1'], true, true, 'recharge alipay'],
  [[], false, false, ''],
])(
  'with the settings %j (on iOS: %s, for a virtual member 虚拟会员: %s) the wallet offers "%s"',
  (switches, isIos, isVirtual, offered) => {
    // Joins the names of the offers that are on, so the expected text also fixes their order.
    const offers = Object.entries(walletOffers(switches, { isIos, isVirtual }))
    expect(offers.flatMap(([name, on]) => (on ? [name] : [])).join(' ')).toBe(offered)
  },
)

// Type 7 shows the frozen value without a sign. Type 9 counts as income even in state 2, where
// types 3 and 8 do not.
test.each([
  [1, 1, { label: '充值', amount: '+¥5', isIncome: true, expireTime: '' }],
  [3, 2, { amount: '-¥5', isIncome: false, description: '说明' }],
  [7, 2, { amount: '¥9', isIncome: false }],
  [7, 1, { amount: '¥9', isIncome: true }],
  [8, 2, { amount: '¥5', isIncome: false }],
  [8, 1, { amount: '+¥5', isIncome: true }],
  [9, 2, { amount: '+¥5', isIncome: true, expireTime: '年底' }],
  [11, 2, { description: '资金已过有效期', expireTime: '年底' }],
  [13, 2, { label: '未知类型' }],
])('a balance change of type %i in state %i is shown as %j', (type, state, shown) => {
  // The two values differ, so that the expected amount shows which one was used.
  const change = { changeValue: 5, freezeValue: 9, description: '说明', createTime: '', expireTime: '年底' }
  expect(logRow({ ...change, type, state })).toMatchObject(shown)
})

// For 6000 the limit per recharge is reported first, though the balance would be too high as well.
// 999000 + 1000 is above 999999 and leaves the text as typed. For 1.239 the code cuts `1.239000`
// to `1.23`, and 0.001 is cut to 0 and refused.
test.each([
  ['6000', 999_000, '5000', '一次最多充值5000元'],
  ['1000', 999_000, '1000', '当前账号余额已达最大值'],
  ['0', 0, '', '充值金额不能为负数或者为零'],
  ['-5', 0, '', '充值金额不能为负数或者为零'],
  ['0.001', 0, '', '充值金额不能为负数或者为零'],
  ['1.239', 0, '1.23', undefined],
  ['1.15', 0, '1.15', undefined],
  ['12.', 0, '12', undefined],
  ['元', 0, '', undefined],
])('a typed recharge of "%s" with a balance of %i becomes "%s"', (typed, total, amount, message) => {
  // `toEqual` treats an undefined `message` like a missing one, so accepted amounts need no
  // `message` field.
  expect(checkAmount(typed, total)).toEqual({ amount, message })
})

// Decimals are cut, not rounded. A second point ends the number, and other characters are dropped,
// so `-1 0元` becomes `10`.
test.each([
  ['12.345', '12.34'],
  ['1.2.3', '1.2'],
  ['abc', ''],
  ['.5', '0.'],
  ['-1 0元', '10'],
])('a typed withdrawal of "%s" becomes "%s"', (typed, kept) => expect(filterAmount(typed)).toBe(kept))

test.each([
  ['10', '0.6', '0.10', '9.90'],
  ['100', '0.6', '0.60', '99.40'],
  ['100.5', '1', '1.01', '99.49'],
  ['100', '0', '0.00', '100.00'],
  ['', '1', '0.10', '0.00'],
])('a withdrawal of "%s" at %s%% has a fee of %s, and %s arrives', (amount, rate, fee, arrival) => {
  expect(feePreview(amount, rate)).toEqual({ fee, arrival })
})

// An amount above the maximum is replaced by the lower of `most` and `available`: 2000.00 in one
// case, 3000.10 in the other. An amount below the minimum stays as typed.
test.each([
  ['', false, '请选择提现账号', ''],
  ['0.00', true, '请输入提现金额', '0.00'],
  ['10.49', true, '最低提现金额10.5元', '10.49'],
  ['3000.11', true, '最多提现金额3000.1元', '3000.10'],
  ['3000.10', true, undefined, '3000.10'],
  ['3000.10', true, '最多提现金额2000元', '2000.00', '2000.00'],
  ['3000.11', true, '最多提现金额3000.1元', '3000.10', '5000.00'],
])(
  'a withdrawal of "%s" (account chosen: %s) gives the message "%s"',
  (typed, hasAccount, message, amount, most = '') => {
    // An empty `most` sets no limit of its own, so the available balance decides.
    const limits = { hasAccount, least: '10.50', most, available: '3000.10' }
    expect(checkWithdrawal(typed, limits)).toEqual({ message, amount })
  },
)

test('a goods packet opens an order with its number of pieces; a cash packet opens its shop', () => {
  // `currentSpecNum` and `productQuantity` differ, so the expected 3 shows that the order takes
  // the first.
  const packet = { activityId: 7, goodsId: 1, productId: 2, currentSpecNum: 3, productQuantity: 9 } as GoodsPacket
  const activity = { promotionId: 7, promotionType: 603 }
  expect(placeToUse({ ...packet, redPacketType: GOODS }, 102, GOODS)).toEqual({
    path: '/expackage/order/confirmOrder',
    query: { goodsId: 1, productId: 2, numbers: 3, ifcart: 2, redPacketType: 2, ...activity },
  })
  // The same goods fields are present here, yet they must not reach the shop's query once the type
  // is cash.
  expect(placeToUse({ ...packet, redPacketType: CASH }, 102, CASH)).toEqual({
    path: '/standard/store/shopHomePage',
    query: { vid: 102, redPacketType: 1, ...activity },
  })
})

test('the sign of a coin or red packet change depends on its type, not on the sign of the amount', () => {
  // The positive amount has an expense type by default, and the cases below vary the type and the
  // sign separately.
  const row = { flowId: 1, fairName: '', redPacketName: '', storeName: '', flowTime: '', amount: 3, flowType: 2 }
  expect([
    coinFlow({ ...row, flowType: 1 }),
    coinFlow({ ...row, amount: -3, statusText: '已抵扣' }),
    packetFlow({ ...row, amount: -3 }, GOODS),
  ]).toMatchObject([
    { title: '墟币余额汇总', amount: '+¥3.00', status: '到账', isIncome: true },
    { amount: '-¥3.00', status: '已抵扣', isIncome: false },
    { amount: '-¥3.00', status: '已使用' },
  ])
})

test('only coins of use type 1 with a value above 0 can be used in shops', () => {
  // One coin passes, one fails by its value and one by its type. The first has texts, as the
  // backend may send either form.
  const coins = [
    { useType: '1', amount: '0.5' },
    { useType: 1, amount: 0 },
    { useType: 2, amount: 5 },
  ]
  expect(coins.map(isUsable)).toEqual([true, false, false])
})
