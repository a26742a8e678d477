/*
 * Checks how a commission is shared between two promoters and how it is limited by price, for the
 * edit form and the import form. The functions change the entry they are given, so the tests look
 * at the entry as well as at the returned message.
 */
import { expect, test } from 'vitest'
import type { Commission, PromotableGoods } from '@/api/spreader/seller/spreaderGoods'
import { checkCommissions, checkImport, forImport, importBody, RATIO_RULES } from './rules'

// The second ratio is what the first leaves of 100: '33.339' is cut to 33.33 and leaves 66.67. The
// edit form turns the texts into numbers on leaving, while the import form already limits 150 to
// 100 during typing.
test.each([
  ['edit', '33.339', ['33.33', '66.67'], [33.33, 66.67]],
  ['edit', '1.2.3', ['1.23', '98.77'], [1.23, 98.77]],
  ['edit', '8.04', ['8.04', '91.96'], [8.04, 91.96]],
  ['edit', '150', ['150', '0.00'], [150, -50]],
  ['import', '150', [100, '0.00'], [100, '0.00']],
  ['import', '', ['', '100.00'], ['', '100.00']],
] as const)(
  '%s form: typing the ratio "%s" gives the two ratios %j, and leaving the field %j',
  (rule, typed, whileTyped, whenLeft) => {
    const entry: Commission = {}
    RATIO_RULES[rule].type(entry, 'firstRatio', typed)
    expect([entry.firstRatio, entry.secondRatio]).toEqual(whileTyped)
    RATIO_RULES[rule].leave?.(entry, 'firstRatio')
    expect([entry.firstRatio, entry.secondRatio]).toEqual(whenLeft)
  },
)

test.each([
  ['', 8.04, 91.96, 0.01, undefined],
  ['8', 60, 40, 8, undefined],
  ['10', 60, 40, 10, '规格"罐"的佣金不能高于商品价格'],
  ['5', 100, 0, 5, '规格"罐"的一二级推手比例不能为0'],
  ['2', 50, 49, 2, '规格"罐"的一二级推手比例之和必须等于100%，当前为99%'],
])(
  'checking a commission of "%s", shared %d to %d, corrects it to %d and returns %s',
  (commission, firstRatio, secondRatio, held, message) => {
    const entry = { price: '20', commission, firstRatio, secondRatio }
    // The second price of 8 sets the limit although the first is 20, so a commission of 8 passes
    // and 10 does not.
    const priceCommissionList = [entry, { price: '8' }]
    expect(checkCommissions([{ productId: 1, specValues: '罐', stock: 1, priceCommissionList }])).toBe(message)
    expect(entry.commission).toBe(held)
  },
)

// The lowest price here is 30, from the second ladder. So 35 is refused and 30 passes, and the
// null third ladder does not count as a price of 0.
test('the commission for promoters cannot exceed the lowest group price, and is sent for each ladder', () => {
  const productVOList = [1, 2].map((productId) => ({
    productId,
    promotionType: 105,
    goodsPrice: 50,
    ladder1Price: 40,
    ladder2Price: '30.00',
    ladder3Price: null,
    firstRatio: 60,
    secondRatio: '40.00',
  }))
  const row = forImport({ goodsName: '油', promotionType: '105', productVOList } as PromotableGoods)
  row.productVOList[0].commission = '35'
  expect(checkImport([row])).toBe('商品"油"的第1个规格的佣金不能高于商品价格')
  row.productVOList[0].commission = '30'
  expect(checkImport([row])).toBeUndefined()
  // The one commission is repeated for each ladder, including the third without a price. The
  // second SKU had none entered and is sent with 0.01.
  expect(importBody([row])[0].productDTOList).toMatchObject([
    { commission: 30, ladder3Commission: 30 },
    { ladder1Commission: 0.01 },
  ])
  RATIO_RULES.import.type(row.productVOList[1], 'firstRatio', '33.333')
  expect(checkImport([row])).toBe('商品"油"的第2个规格的推手比例不能为0，合计必须100%')
})
