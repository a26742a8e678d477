/*
 * Tests the freight template's number helpers, its way from saved record to form to request body,
 * its error messages, and the region selection. `province` uses single letters as city codes, so
 * 'abc' makes a province with three cities.
 */
import { expect, test } from 'vitest'
import { makeSelection } from './selection'
import { bodyOf, faultOf, formOf, notBelowZero, pricesOf, step, YUAN, type AreaEntry } from './template'

const province = (name: string, cities: string): AreaEntry => ({
  regionCode: name,
  regionName: name,
  children: [...cities].map((city) => ({ regionCode: city, regionName: `${city}市` })),
})

test('the plus and minus buttons give exact decimals and never go below 0', () => {
  // In floating point 1.1 - 1 is 0.10000000000000009, which the rounding turns into 0.1. An empty
  // field counts as 0.
  expect([step(1.1, -1), step(0.5, -1), step('', -1), step('', 1)]).toEqual(['0.1', '0', '0', '1'])
})

test('a typed value cannot be negative; fees are cut to two decimals, weights are not', () => {
  const [weight, fee] = [notBelowZero('(KG)'), notBelowZero(YUAN)]
  expect([weight('-3'), weight('0.125'), fee('0.125')]).toEqual(['0', '0.125', '0.12'])
})

test('a saved template keeps its values, also 0, and drops empty rows; missing prices are reported', () => {
  const prices = { baseNumber: 1, basePrice: 0, addNumber: 1, addPrice: 0, satisfyFreeFreightLimit: 3 }
  const provinceInfoList = [{ provinceCode: 'A', provinceName: 'A', cityCode: 'a、b', cityName: 'a市、b市' }]
  // The first entry becomes `nationwide` and the other two become region rows, the last of them
  // without regions.
  const form = formOf({
    ...{ freightTemplateId: 1, templateName: '鲜果', chargeType: 2, chargeTypeValue: '' },
    freightExtendList: [prices, { ...prices, provinceInfoList }, prices],
    forbidProvinceInfoList: provinceInfoList,
  })
  // This row has neither regions nor a required price, only a free-freight limit, so the body
  // leaves it out. The saved row without regions stays, because its prices are filled.
  form.pei_list.push({ areaList: [], setInfo: { ...pricesOf(), satisfyFreeFreightLimit: 2 } })
  expect(faultOf(form)).toBeUndefined()
  expect(bodyOf(form)).toMatchObject({ forbidCityCode: 'a,b', forbidCityName: 'a市,b市' })
  expect(JSON.parse(bodyOf(form).freightExtendList)).toEqual([
    { cityCode: 'CN', cityName: '全国', ...prices },
    { cityCode: 'a,b', cityName: 'a市,b市', ...prices },
    { cityCode: '', cityName: '', ...prices },
  ])
  // Charge type 2 makes the first required field 首重量.
  expect(faultOf({ ...form, nationwide: pricesOf() })).toBe('请填写首重量')
  form.pei_list[0].setInfo.basePrice = ''
  expect(faultOf(form)).toBe('请填写A的首费')
})

test('a limit of 0 for free freight is not sent, 0 additional pieces are refused, fees may be 0', () => {
  const prices = { baseNumber: 1, basePrice: 0, addNumber: 1, addPrice: '0', satisfyFreeFreightLimit: '0' }
  const form = { ...formOf(), templateName: '鲜果', nationwide: prices }
  form.pei_list.push({
    areaList: [province('A', 'a')],
    setInfo: { ...prices, addNumber: '0', satisfyFreeFreightLimit: 0 },
  })
  expect(JSON.parse(bodyOf(form).freightExtendList)).toMatchObject([
    { satisfyFreeFreightLimit: '' },
    { satisfyFreeFreightLimit: '' },
  ])
  // The nationwide prices pass with 1 additional piece, so the first fault comes from the row and
  // starts with its region's name.
  expect(faultOf(form)).toBe('A的续件数需要大于0')
  form.pei_list = []
  expect(faultOf(form)).toBeUndefined()
})

test('a province cannot be ticked if some of its cities are excluded from delivery, but its other cities can', () => {
  const tree = [province('A', 'abc'), province('B', 'de')]
  const [a, b] = tree
  // City z is chosen but missing from the tree, so choice() does not return it.
  const selection = makeSelection([province('B', 'ez')], [province('A', 'a')], true)
  expect(selection.clkChk(a)).toBe('【A】或其下部分地区已在不配送地区中存在，请去除！')
  expect(selection.clkChild(a.children[0])).toBe('【a市】已在不配送地区中存在，请去除！')
  // c is ticked before b, yet the result follows the tree's order.
  selection.clkChild(a.children[2])
  selection.clkChild(a.children[1])
  expect(selection.choice(tree)).toEqual([province('A', 'bc'), province('B', 'e')])
  // B has one ticked city, so clicking the province clears it instead of ticking the rest.
  selection.clkChk(b)
  expect(selection.choice(tree)).toEqual([province('A', 'bc')])
})
