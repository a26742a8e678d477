/*
 * Follows stocks through a whole edit: `withSpec` changes the values, `calculateAttribute`
 * rebuilds the rows and `withPresentStock` puts in the current stocks. The link between old and
 * new rows is `formerId`, since rebuilding drops the product id.
 */
import { expect, test } from 'vitest'
import { calculateAttribute, withSpec } from './matrix'
import { withPresentStock } from './stock'

const IDS = { 红: 1, 蓝: 2, 大红: 3, 深蓝: 4, 绿: 5, 大: 6, 小: 7 }
const valuesOf = (...names: (keyof typeof IDS)[]) =>
  names.map((specValue) => ({ specValue, specValueId: IDS[specValue] }))
const colour = { specId: 1, specName: '颜色', specValueList: valuesOf('红', '蓝') }
const size = { specId: 2, specName: '大小', specValueList: valuesOf('大', '小') }
const terms = { kind: 1, isCashback: false }

/**
 * Numbers the rows 红/大, 红/小, 蓝/大 and 蓝/小 from 100 to 103, with one stock for each.
 */
const stored = (...stocks: number[]) =>
  calculateAttribute([colour, size], [], terms).map((row, at) => ({
    ...row,
    productId: 100 + at,
    productStock: stocks[at],
  }))
const saw = stored(9, 9, 9, 7)
const now = stored(5, 8, 6, 7)

test.each([
  ['the specification values stay', valuesOf('红', '蓝'), [5, 8, 6, 7]],
  ['all values are renamed', valuesOf('大红', '深蓝'), [5, 8, 6, 7]],
  ['one value is replaced', valuesOf('红', '绿'), [5, 8, '', ''], 1],
  ['a value is added', valuesOf('红', '蓝', '绿'), [5, 8, 6, 7, '', '']],
])('a stock that the seller did not edit is replaced by the current stock if %s', (_, saved, expected, kept = 2) => {
  // The first `kept` values have their old ids, as after a rename. The others have none, so their
  // rows are new and their stock stays empty.
  const specValueList = saved.map((value, at) => ({
    ...value,
    specValueId: at < kept ? colour.specValueList[at].specValueId : '',
  }))
  const { specs, rows } = withSpec([colour, size], saw, 0, { ...colour, specValueList }, saved)
  const sent = withPresentStock(calculateAttribute(specs, rows, terms), saw, now)
  expect(sent.map(({ productStock }) => productStock)).toEqual(expected)
})
