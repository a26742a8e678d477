/*
 * Checks how stored conditions are repaired, shown, validated and sent. The `condition` helper
 * passes its input through `normalised`, so the tests work with what a page has after loading.
 */
import { expect, test } from 'vitest'
import { customAgeMessage, listMessage, normalised, payloadOf, startingList, summaryOf } from './conditions'

/**
 * The assertion holds because `normalised` gives undefined only for a missing record or field
 * code.
 */
const condition = (fieldCode: string, fieldValue: string | number, weightType = 1, weightValue = 0) =>
  normalised({ fieldCode, fieldValue, weightType, weightValue })!

// The last two columns are the type and weight sent. A "must" with weight 6 becomes a bonus of 6;
// a bonus with the unknown weight 5 takes its field's default, 10 for age and 3 for income; a
// "must" is sent with 0.
test.each([
  ['an old height code', condition('height', 2, 1, 6), '身高 ≥ 165 cm', 2, 6],
  ['"~" in its age range', condition('age', '23~33', 2, 5), '年龄 23 - 33 岁', 2, 10],
  ['an income of 0', condition('incomeRange', '0', 2, 5), '收入 请选择', 2, 3],
  ['a number as its value', condition('child', 0), '子女 无子女', 1, 0],
  ['an unknown weight type', condition('education', '6', 9, 6), '学历 本科及以上', 1, 0],
  ['an unknown field', condition('smoking', '不吸烟', 1, 10), '其他条件 不吸烟', 1, 0],
])('a stored condition with %s can be shown and saved', (_, loaded, summary, weightType, weightValue) => {
  expect(summaryOf(loaded)).toBe(summary)
  expect(payloadOf([loaded]).items).toMatchObject([{ weightType, weightValue }])
})

test.each([
  [20, 30, '最低年龄不能小于 21 岁'],
  [30, 0, '最低年龄不能大于最高年龄'],
  [25.5, 30, '请输入有效的年龄区间'],
  [22, 99, undefined],
])('a custom age range from %d to %d gives the message: %s', (least, most, message) =>
  expect(customAgeMessage(least, most)).toBe(message),
)

// The starting list fails because its values are still blank. "18-30" can be parsed and so gets as
// far as the age limit.
test('invalid conditions are not saved; valid ones are sent with age range and region codes', () => {
  const lists = [[], startingList(), [condition('age', '三十')], [condition('age', '18-30')]]
  expect(lists.map(listMessage)).toEqual([
    '请至少添加一项择偶条件',
    '请选择条件',
    '年龄区间不合法',
    '最低年龄不能小于 21 岁',
  ])
  expect(payloadOf([condition('age', '45-'), condition('area', '1,2')])).toMatchObject({
    ageMin: 45,
    ageMax: null,
    regionCodes: '1,2',
  })
  expect(payloadOf([condition('smoking', '否')])).toMatchObject({
    ageMin: null,
    regionCodes: '',
    items: [{ fieldCode: 'smoking' }],
  })
})
