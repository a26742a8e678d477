/*
 * Pins down how profile values are displayed, which rows the platform's setting leaves visible and
 * which message stops a save. The tables run each case through the real field definitions, so
 * changing a mask, a limit or a `usual` flag there can fail a row here.
 */
import { expect, test } from 'vitest'
import { editorOf, getFieldValue, problemOf, readEntries, shownEntries } from './fields'

const place = { provinceName: '浙江省', cityName: '丽水市', townName: null, detailAddress: '老街8号' }

// The mobile mask fits exactly eleven characters, so the seven of '8012300' stay as they are. A
// mail name of two characters is hidden completely.
test.each([
  ['memberMobile', { memberMobile: '13800138000' }, '138****8000'],
  ['memberMobile', { memberMobile: '8012300' }, '8012300'],
  ['memberEmail', { memberEmail: 'qiuyue@example.com' }, 'qi****@example.com'],
  ['memberEmail', { memberEmail: 'qy@example.com' }, '****@example.com'],
  ['idCardNo', { idCardNo: '33252819860915002X' }, '332528********002X'],
  ['genderValue', { gender: '2' }, '女'],
  ['genderValue', { genderValue: 0 }, '-'],
  ['loginPwd', { isLoginPwd: 1 }, '******'],
  ['payPwd', { isPayPwd: 0 }, '-'],
  ['followStoreNum', {}, '-'],
  ['address', { defaultAddress: place }, '浙江省丽水市老街8号'],
  ['defaultAddress', { defaultAddress: place }, '浙江省丽水市老街8号'],
])('the field %s of the record %j is shown as "%s"', (name, member, shown) =>
  expect(getFieldValue(member, name)).toBe(shown),
)

test('the platform’s setting decides which fields are shown; an invalid setting is ignored', () => {
  const entries = readEntries(
    '[{"name":"memberName"},{"name":"genderValue"},{"name":"unitName"},{"name":"memberMobile","isHide":true},null]',
  )!
  // Without `showAll`, `genderValue` is missing because it is not a usual field. `memberName` and
  // hidden rows are left out in both views.
  expect(shownEntries(entries, false)).toEqual([{ name: 'unitName' }])
  expect(shownEntries(entries, true)).toEqual([{ name: 'genderValue' }, { name: 'unitName' }])
  expect(['{}', '[', null].map(readEntries)).toEqual([undefined, undefined, undefined])
})

// Length is counted after trimming, so 15 characters and a space pass. A field's own `check` runs
// even if the field is optional.
test.each([
  ['nick', '  ', true, '请填写必填项'],
  ['nick', '', false, undefined],
  ['nick', `${'名'.repeat(15)} `, false, undefined],
  ['nick', '名'.repeat(16), false, '请输入15个字以内的昵称'],
  ['true', '名'.repeat(11), false, '真实姓名最多输入10位'],
  ['memberBirthday', '', false, '请选择生日'],
  ['memberEmail', '', false, '邮箱不正确'],
  ['age', '1000', false, '内容不能超过3个字符'],
])('saving the field %s as "%s" (required: %s) shows the message "%s"', (modifier, value, isRequired, problem) =>
  expect(problemOf(editorOf(modifier), value, isRequired)).toBe(problem),
)
