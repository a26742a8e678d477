/*
 * Checks the address rules with made-up addresses and no backend. Region levels go from record to
 * `Place` list to text and codes, while the fault functions return a message, or '' when there is
 * nothing to report. Many cases sit right at a limit, so a small change to a rule shows up here.
 */
import { expect, test } from 'vitest'
import {
  defaultFirst,
  levelsOf,
  NO_REGION,
  nameFault,
  phoneFault,
  phoneText,
  placeFault,
  regionCodes,
  regionText,
} from './rules'

const chain = ['浙江省', '丽水市', '松阳县', '古市镇', '红旗村', '水口'].map((name, at) => ({
  code: `CN${at + 1}`,
  name,
}))
/**
 * The lower four levels use 0 for "not chosen", while province and city use ''.
 */
const none = { districtCode: 0, townCode: 0, committeeCode: 0, villageCode: 0 }

test('levels of the region that were not chosen are sent without a code', () => {
  expect(Object.values(regionCodes(chain))).toEqual(['CN1', 'CN2', 'CN3', 'CN4', 'CN5', 'CN6'])
  expect(regionCodes(chain.slice(0, 3))).toEqual({ ...none, provinceCode: 'CN1', cityCode: 'CN2', districtCode: 'CN3' })
  expect(regionCodes(chain.slice(0, 1))).toEqual({ ...none, provinceCode: 'CN1', cityCode: '' })
})

test('a stored address restores its region; if the region has no names, it must be chosen again', () => {
  // Number and string codes both become strings. The district's 0 becomes '' in the list and
  // returns to 0 in the fields.
  const levels = levelsOf({
    provinceCode: 33,
    cityCode: '3311',
    districtCode: 0,
    provinceName: '浙江省',
    cityName: '丽水市',
  })
  expect(regionText(levels)).toBe('浙江省丽水市')
  expect(regionCodes(levels)).toEqual({ ...none, provinceCode: '33', cityCode: '3311' })
  // Codes without names join to '', so the placeholder is shown.
  expect(regionText(levelsOf({ provinceCode: 33, cityCode: 3311 }))).toBe(NO_REGION)
})

test.each([
  ['  ', '请填写收货人姓名'],
  [' 陈 ', '收货人姓名为2~25个字'],
  ['陈秋', ''],
])('a receiver with the name %o gives the message "%s"', (name, fault) => expect(nameFault(name)).toBe(fault))

// Length is measured with spaces included: four spaces and "a" make 5. Spaces are removed before
// the character check, so "红旗路 12-3号" passes, but "#" and the full-width comma do not.
test.each([
  [NO_REGION, '红旗路12号', NO_REGION],
  ['浙江省', '   ', '请填写详细地址'],
  ['浙江省', '红旗路1', '详细地址至少填写5个字'],
  ['浙江省', '    a', ''],
  ['浙江省', '红旗路 12-3号', ''],
  ['浙江省', '红旗路#12号', '详细地址不能输入特殊字符'],
  ['浙江省', '红旗路，12号', '详细地址不能输入特殊字符'],
])('the region "%s" with the detailed address %o gives the message "%s"', (addressAll, detailAddress, fault) => {
  expect(placeFault({ addressAll, detailAddress })).toBe(fault)
})

// "86" is dropped only before a 1 and exactly ten more digits, so "861380" stays whole. A landline
// keeps its hyphen, which counts towards the 11 characters.
test.each([
  ['138 0013 8000', '13800138000'],
  ['+86 138-0013-8000', '13800138000'],
  ['8613800138000', '13800138000'],
  ['0578-801230', '0578-801230'],
  ['861380', '861380'],
  ['0578-8012315', '0578-8012315', true],
  ['138001380001', '138001380001', true],
])('the typed phone number %o becomes %o', (typed, kept, isTooLong = false) => {
  expect(phoneText(typed)).toBe(kept)
  expect(String(phoneFault(kept)).includes('最多11个字符')).toBe(isTooLong)
})

test('only the first default address moves to the top', () => {
  // Rows 2 and 3 are both marked as default. Row 2 is found first and moves up, while row 3 keeps
  // its place.
  const rows = [0, 0, 1, 1].map((isDefault, id) => ({ id, isDefault }))
  expect(defaultFirst(rows).map(({ id }) => id)).toEqual([2, 0, 1, 3])
})
