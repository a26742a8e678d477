/*
 * Checks the finished region tree, flattened to one list, for code format, uniqueness and some
 * known codes.
 */
import { expect, test } from 'vitest'
import { nationalRegions, type NationalRegion } from './nationalRegions'

const flat = (rows: NationalRegion[] = []): NationalRegion[] => rows.flatMap((row) => [row, ...flat(row.children)])
const all = flat(nationalRegions)

test('every region code has the right format and occurs once', () => {
  // Accepts "CN", a province from 001 to 034 and six more digits.
  expect(all.filter(({ regionCode }) => !/^CN0(0[1-9]|[12]\d|3[0-4])\d{6}$/.test(regionCode))).toEqual([])
  expect(new Set(all.map((row) => row.regionCode)).size).toBe(all.length)
})

// Samples include the fixed 999 for "其他区" and Chongqing's city number 002.
test.each([
  ['CN003000000', '北京'],
  ['CN003001000', '北京市'],
  ['CN003001004', '东城区'],
  ['CN003001015', '西城区'],
  ['CN003001999', '其他区'],
  ['CN028001000', '天津市'],
  ['CN034002000', '重庆市'],
  ['CN033010000', '温州市'],
])('the region code %s belongs to %s', (code, name) => {
  expect(all.find((row) => row.regionCode === code)?.regionName).toBe(name)
})
