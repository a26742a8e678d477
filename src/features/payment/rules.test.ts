import { expect, test } from 'vitest'
import type { PayMethod } from '@/api/business/front/orderPay'
import { isPaidResult } from './miniProgram'
import { custodyMethods, isBalanceLocked, isPasswordFree, listedMethods, successQuery } from './rules'

const all = ['wx', 'alipay', 'unionpay', 'balance'].map((payMethod): PayMethod => ({
  payMethod,
  payMethodName: '',
  payType: '',
}))
const names = (rows: PayMethod[]) => rows.map((row) => row.payMethod).join()

test.each([
  [{ jBrenlow: 0 }, 'wx,alipay,balance', 'wx,unionpay,balance'],
  [{ jBrenlow: 1 }, 'alipay,balance', 'wx,balance'],
  [{ jBrenlow: 0, platform: 'dravix' }, 'alipay,balance', 'wx,unionpay,balance'],
])('in the host app %j the cashier lists %s, and for bank custody %s', (host, listed, custody) => {
  expect([names(listedMethods(all, host)), names(custodyMethods(host))]).toEqual([listed, custody])
})

test.each([
  ['ONLINE', false],
  ['LCG_BALANCE', false],
  ['', false],
  ['WXPAY', true],
])('an order submitted for the payment method "%s" excludes a payment from the balance: %s', (paymentCode, locked) => {
  expect(isBalanceLocked({ paySn: '', dealState: 3, paymentCode })).toBe(locked)
})

test.each([
  ['balance', '100.00', 100, true],
  ['balance', '100.01', 100, false],
  ['balance', '9.00', '10', true],
  ['balance', '0.00', 0, false],
  ['wx', '1.00', 100, false],
])('the method %s pays ¥%s without a password, with a limit of ¥%s: %s', (method, due, limit, free) => {
  expect(isPasswordFree(method, due, limit)).toBe(free)
})

test.each([
  [{}, false, {}],
  [{ goodsId: '1', isLiving: '1' }, true, { freePay: 1, isLiving: '1' }],
  [{ giftBuy: '1', goodsId: '1', productId: '2', liveId: '3' }, false, { giftBuy: '1', goodsId: '1', productId: '2' }],
])('from a cashier with the query %j (password-free: %s), the success page gets %j', (query, skipsPassword, more) => {
  expect(JSON.parse(JSON.stringify(successQuery(query, '88', skipsPassword)))).toEqual({
    orderSn: '88',
    sourceType: 'tradeSuccess',
    ...more,
  })
})

test.each([
  ['{"isPayOk":true}', true],
  ['{"isPayOk":"true"}', false],
  ['{}', false],
  ['null', false],
  ['isPayOk', false],
])('the report %s from another app means that the order is paid: %s', (text, paid) =>
  expect(isPaidResult(text)).toBe(paid),
)
