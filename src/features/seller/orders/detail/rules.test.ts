/*
 * Checks the display rules of the order detail page against literal texts and times. The cases
 * spread one minimal `order` and add the fields that matter to the rule under test.
 */
import { expect, test } from 'vitest'
import { amountRows, deliveryLines, formula, invoiceRows, payDeadline } from './rules'

const order = { orderSn: '1', orderState: 10, isVirtualGoods: 1 }

test('a group-buy order has its own payment deadline, others have a day, and after a deposit there is none', () => {
  const made = { ...order, createTime: '2030-05-01 09:00:30', remainTime: 3600 }
  // 3600 seconds after 09:00:30 is 10:00:30. `Date` counts months from 0, so 4 is May.
  expect(payDeadline({ ...made, orderType: 102 })).toBe(new Date(2030, 4, 1, 10, 0, 30).getTime())
  // An empty payment list is no deposit, so the deadline is a day after creation.
  expect(payDeadline({ ...made, orderPayList: [] })).toBe(new Date(2030, 4, 2, 9, 0, 30).getTime())
  const deposit = { payRole: '买家', payAmount: 10, paymentName: '余额支付', callbackTime: '2030-05-01 09:01:00' }
  expect(payDeadline({ ...made, orderType: 103, orderPayList: [deposit] })).toBeUndefined()
})

test('amounts of 0 and the freight of a booking are not listed', () => {
  // '0.00' is a truthy text, so this fails if the rule tests the amount without converting it to a
  // number.
  const amounts = { goodsAmount: 9, fullDiscountAmount: '0.00', expressFee: 6, storeVoucherAmount: '1.5' }
  expect(amountRows({ ...order, ...amounts, isVirtualGoods: 5 }).join(' ')).toBe('商品合计,¥9.00 网店墟券,-¥1.50')
})

test('the price formula lists each discount that was given, so that it adds up', () => {
  // The sum is 88.00 + 0.00 - 0 - 8.00 = 80.00. The voucher of '0.00' is left out, while the
  // missing red packet still appears as ¥0.
  const amounts = { goodsAmount: '88.00', expressFee: '0.00', storeVoucherAmount: '0.00', orderAmount: '80.00' }
  expect(formula({ ...order, ...amounts, redPacketType: 2, integralCashAmount: '8.00' })).toBe(
    '商品总金额(¥88.00)+运费(¥0.00)-商品红包支付金额(¥0)-积分抵扣(¥8.00)=订单金额(¥80.00)',
  )
})

test('the delivery line shows the delivery style, then the newest tracking entry once it has loaded', () => {
  const lines = [undefined, '', '已取货'].flatMap((trace) =>
    deliveryLines({ ...order, logisticStyle: 'platform' }, trace),
  )
  expect(lines).toEqual(['平台配送', '平台配送：暂无物流信息', '平台配送：已取货'])
})

// The counts are the two rows for type and content plus the fields of the type: 2 + 2, 2 + 3 and 2
// + 9.
test.each([
  [{ titleType: 1, invoiceType: 2 }, '个人发票', 4],
  [{ titleType: 2, invoiceType: 1, invoiceTaxType: 1 }, '企业-增值税普通发票', 5],
  [{ titleType: 2, invoiceType: 1, invoiceTaxType: 2 }, '企业-增值税专用发票', 11],
])('the invoice %o is shown as "%s" with %i rows', (invoiceInfo, type, count) => {
  const rows = invoiceRows({ ...order, invoiceStatus: 1, invoiceInfo })
  expect([rows[0][1], rows.length]).toEqual([type, count])
})

// A code may arrive as a number or a text. Other values are shown as they are.
test.each([
  [1, '商品明细'],
  ['2', '商品类别'],
  ['农产品', '农产品'],
  [undefined, undefined],
])('the invoice content %o is shown as "%s"', (invoiceContent, text) => {
  const [, content] = invoiceRows({ ...order, invoiceStatus: 1, invoiceInfo: { invoiceContent } })
  expect(content[1]).toBe(text)
})
