/*
 * Checks the pure rules of the specification editor: building product rows, checking one product's
 * figures and grouping or refusing date ranges. The helpers build small specifications and price
 * rows, and each test passes them straight to the functions, so nothing is mounted or mocked.
 * Tests on edited specifications chain `withSpec` into `calculateAttribute`, because only the
 * rebuilt rows show whether an entry followed its value.
 */
import { describe, expect, test } from 'vitest'
import type { GoodsSpec, SellerProduct } from '@/api/goods/seller/goodsRecord'
import { calculateAttribute, rowName, withSpec } from './matrix'
import { afterChoice, gapsOf, priceRowsOf, pricesMessage, type PriceRow } from './periods'
import { attributeMessage } from './productChecks'

const terms = { kind: 1, isCashback: false, yunfeiType: 1 }
const value = (specValueId: number | '', specValue: string) => ({ specValueId, specValue })
/**
 * The ids run against the listed order, 12 before 11, so that sorting by id is visible in the
 * results.
 */
const colour: GoodsSpec = { specId: 1, specName: '颜色', specValueList: [value(12, '红'), value(11, '蓝')] }
const size: GoodsSpec = { specId: 2, specName: '大小', specValueList: [value(21, '大'), value(22, '小')] }
const priced = (rows: SellerProduct[]) =>
  rows.map((row, at) => ({ ...row, productId: at, productPrice: at + 1, cashRatio: 5 }))
const rowTexts = (rows: SellerProduct[]) => rows.map((row) => `${rowName(row)} ${row.productPrice}`.trim())

describe('the table of a goods’ products', () => {
  // A single specification gives keys such as "12" and "11", which an object sorts as numbers.
  // Joined keys such as "12_21" are plain text and keep the order of insertion.
  test('rows follow the order of the specifications; with a single one, they follow the value ids', () => {
    expect(rowTexts(calculateAttribute([colour, size], [], terms))).toEqual(['红/大', '红/小', '蓝/大', '蓝/小'])
    expect(rowTexts(calculateAttribute([colour], [], terms))).toEqual(['蓝', '红'])
  })

  test('rebuilding the rows keeps entries but no product ids, and keeps a discount only with cash-back', () => {
    const rows = priced(calculateAttribute([colour], [], terms))
    // The first row is 蓝, since 11 sorts before 12. It had the price 1 and the product id 0, which
    // survives only as `formerId`.
    const [row] = calculateAttribute([colour], rows, terms)
    expect(row).toMatchObject({ productPrice: 1, cashRatio: 0 })
    expect(row).not.toHaveProperty('productId')
    expect(calculateAttribute([colour], rows, { ...terms, isCashback: true })[0].cashRatio).toBe(5)
  })

  test('two new values get a product each, and a renamed value keeps its product', () => {
    const rows = priced(calculateAttribute([colour], [], terms))
    const typed = {
      ...colour,
      specValueList: [value(12, '大红'), value(11, '蓝'), value('', '绿'), value('', '黄'), value('', '')],
    }
    // The id 12 of 红 becomes 13, so its row with the price 2 is found again under the new key. 绿
    // and 黄 both arrive with an empty id and get 14 and 15 by their text. The blank entry has
    // neither text nor id and is dropped.
    const changed = withSpec([colour], rows, 0, typed, [
      value(13, '大红'),
      value(11, '蓝'),
      value(14, '绿'),
      value(15, '黄'),
    ])
    expect(rowTexts(calculateAttribute(changed.specs, changed.rows, terms))).toEqual(['蓝 1', '大红 2', '绿', '黄'])
  })

  test('a renamed value keeps a picture whose upload ended while the popup was open', () => {
    const imageList = [{ image: 'red.jpg' }]
    const present = { ...colour, specValueList: [{ ...value(12, '红'), imageList }] }
    const typed = { ...colour, specValueList: [{ ...value(12, '大红'), imageList: [] }] }
    const { specs } = withSpec([present], [], 0, typed, [value(13, '大红')])
    expect(specs[0].specValueList).toEqual([{ ...value(13, '大红'), imageList }])
  })

  test('adding a specification with the name of an empty one fills that one, without a duplicate', () => {
    const bare = { ...colour, specValueList: [] }
    // Position -1 means a new specification; the equal name makes it replace the bare one in
    // place.
    const { specs } = withSpec([bare, size], [], -1, { ...colour, specValueList: [] }, [value(14, '绿')])
    expect(specs).toMatchObject([{ specName: '颜色', specValueList: [value(14, '绿')] }, size])
  })

  // Each case overrides a valid product whose stock and warning level are both 5, so equal levels
  // pass and 6 is refused. The text "0.00" is not missing but is not above 0, and 30 + 21 exceeds
  // the joint limit of 50. Kind 4 skips price, stock and sizes, yet still needs a warning level.
  test.each([
    [{ productStock: '' }, {}, '请输入库存'],
    [{ productStock: 0, productStockWarning: 0 }, {}, undefined],
    [{ productPrice: '0.00' }, {}, '价格需要大于0'],
    [{ scaling: '30', cashRatio: '21' }, {}, '商品规格佣金比例和优惠比例之和不能大于50%！'],
    [{ productStockWarning: 6 }, {}, '您所设置“预警值”需要小于“库存值”，请重新修改'],
    [{ length: '1' }, { yunfeiType: 3 }, '请输入宽度'],
    [{ productPrice: '', productStock: '' }, { kind: 4, yunfeiType: 2 }, undefined],
    [{ productStockWarning: '' }, { kind: 4 }, '请输入预警值'],
  ])('checking a product with %o under the terms %o returns %s', (row, other, message) => {
    expect(
      attributeMessage({ productPrice: '9', productStock: 5, productStockWarning: 5, ...row }, { ...terms, ...other }),
    ).toBe(message)
  })
})

test('if sales brought the stock below the warning level, the price can change, but a new stock must reach it', () => {
  const sold = { productPrice: 9, productStock: 0, productStockWarning: 5 }
  // `sold` is also the state before editing. A new price leaves 0 and 5 uncompared, while the
  // stock 4 is a change and is measured against 5.
  const messageOf = (change: object) => attributeMessage({ ...sold, ...change }, terms, 0, sold)
  expect(messageOf({ productPrice: '8' })).toBeUndefined()
  expect(messageOf({ productStock: 4 })).toContain('预警值')
})

describe('prices by date', () => {
  // Ranges are compared as text, so the day needs two digits: "2030-05-5" would sort after
  // "2030-05-11".
  const day = (number: number) => `2030-05-${number}`
  const row = (...frameTime: string[][]): PriceRow => ({ periodPrice: '80', marketPeriodPrice: '100', frameTime })

  test('periods with equal prices share a row; with "neighbours", only if they follow each other', () => {
    const periods = [100, 80, 100].map((periodPrice) => ({
      periodPrice,
      marketPeriodPrice: 120,
      startDate: day(11),
      endDate: day(12),
    }))
    // The two periods at 100 are separated by the one at 80, so only "all" joins them.
    expect([priceRowsOf(periods, 'all').length, priceRowsOf(periods, 'neighbours').length]).toEqual([2, 3])
  })

  test.each([
    [20, 23, [20, 23], undefined],
    [11, 15, [11, 15], undefined],
    [17, 23, [], '开始时间已被第【1】条价格的第【1】条时间所包含！'],
    [11, 20, [], '结束时间已被第【1】条价格的第【1】条时间所包含！'],
    [11, 21, [], '时间包含了上面第【1】条价格的第【1】条时间范围！'],
    [12, 12, [25, 28], '使用时间段不能选择同一天！'],
  ])('with the days 15 to 20 taken, choosing %i to %i gives the range %j', (from, to, held, message) => {
    // The second row is the one being edited, so its own range of 25 to 28 never conflicts. An
    // overlap empties it, whereas a single day leaves it as it was. A shared border day, as in 20
    // to 23, is allowed.
    const rows = [row([day(15), day(20)]), row([day(25), day(28)])]
    expect(afterChoice(rows, 1, 0, [day(from), day(to)])).toEqual({ range: held.map(day), message })
  })

  test('missing rows, an empty range and a price that is not below the market price are refused', () => {
    expect([...gapsOf([]), ...gapsOf([row([])])]).toEqual(['请输入价格！', '请选择使用时间段'])
    // Equal prices are refused too: 100 against 100 fails in the second row. `row()` has no
    // ranges, which `pricesMessage` does not look at.
    expect(pricesMessage([row(), { ...row(), periodPrice: '100' }])).toBe('第 2 项的销售价不能高于市场价')
    expect(pricesMessage([{ ...row(), periodPrice: '0' }])).toBe('第 1 项的价格无效')
  })
})
