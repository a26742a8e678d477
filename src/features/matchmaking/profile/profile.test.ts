/*
 * Tests the basic profile step and the progress texts. The age, message and progress tests are
 * tables of pure calls, while the two tests of pending fields go through real storage and the
 * session.
 */
import { expect, test, vi } from 'vitest'
import { session } from '@/store'
import { ageOf, basicBody, basicFormOf, basicMessage, getPendingBasic, setPendingBasic } from './basic'
import { readProgress } from './progress'

// Today is 15 March 2026, as month 2 is March. A birthday today counts (30), one tomorrow does not
// (29). Month 13, the year 1900, a computed age of 0 and a 15-digit number fall back to the stored
// age, 44.
test.each([
  ['33112419960315002x', 30],
  ['331124199603160021', 29],
  ['331124199613010021', 44],
  ['331124190003150021', 44],
  ['331124202603010021', 44],
  ['331124960315002', 44],
])('the ID number %s gives the age %i', (number, age) => expect(ageOf(number, 44, new Date(2026, 2, 15))).toBe(age))

/**
 * The ID number has spaces around it on purpose: the checks and `basicBody` must both trim it.
 */
const form = basicFormOf({
  ...{ avatar: 'a', realNameMask: '叶晓雯', job: '教师', idcardNo: ' 331124960315002 ', gender: 2, singlePromise: 1 },
  ...{ idcardFrontUrl: 'f', idcardBackUrl: 'b', height: 160, weight: 50, education: 5 },
})

// Where two fields are wrong, the expected message is that of the earlier check in the list: job
// comes before ID number, and the ID photo before gender.
test.each([
  [{}, undefined],
  [{ job: ' ', idcardNo: '1' }, '请填写职业'],
  [{ idcardBackUrl: '', gender: 0 }, '请上传身份证反面'],
  [{ height: '0' }, '请填写身高'],
  [{ singlePromise: 0 }, '请勾选单身承诺'],
])('the basic step with %o gives the message: %s', (change, message) =>
  expect(basicMessage({ ...form, ...change })).toBe(message),
)

// Resetting the modules makes the import run `./basic` afresh, so the fields must come from
// storage. The user ID is set as a number and read as a string, since owners are compared as
// strings.
test('pending basic fields survive a restart, but only for the same member', async () => {
  setPendingBasic(7, basicBody(form))
  vi.resetModules()
  const restarted = await import('./basic')
  expect(restarted.getPendingBasic('7')).toMatchObject({ idcardNo: '331124960315002', height: 160, age: null })
  // The order matters: asking for account 8 deletes the fields of account 7, so the second call
  // finds nothing, too.
  expect([getPendingBasic(8), getPendingBasic(7)]).toEqual([null, null])
})

test('pending basic fields survive an expired login, and are removed at logout', () => {
  const tokens = { access_token: 'a', refresh_token: 'r', memberId: 7 }
  session.begin(tokens)
  setPendingBasic(7, basicBody(form))
  session.expire()
  session.begin(tokens)
  expect(getPendingBasic(7)).toMatchObject({ job: '教师' })
  session.end()
  expect(JSON.stringify(localStorage)).not.toContain('331124960315002')
})

const missing = [{ fieldCode: 'job', fieldName: '职业' }]
// In the last row the profile is returned and also lacks a field: title and next step speak of the
// return, but the button leads to the missing fields first.
test.each([
  [
    { profileStatus: 3, supplementRequired: 1 },
    '资料被退回待补件',
    '资料被退回，请修改后重新提交。',
    '去补件并重新提交',
  ],
  [{ profileStatus: 5 }, '资料被退回待补件', '资料被退回，请修改后重新提交。', '去补件并重新提交'],
  [{ profileStatus: 1 }, '资料已提交，等待审核', '完成实名认证后可提交资料审核。', '去实名认证'],
  [
    { profileStatus: 3, verifyStatus: 1, rejectReason: ' ' },
    '资料审核未通过',
    '资料已驳回，请修改后重新提交。',
    '重新提交资料审核',
  ],
  [{ profileStatus: 4, realnameEnabled: false }, '基础资料已完成', '可前往基础资料页提交审核。', '提交资料审核'],
  [
    { supplementRequired: 1, todoList: missing },
    '资料被退回待补件',
    '资料被退回，请修改后重新提交。',
    '去补全基础资料',
  ],
])('the progress %o has the title "%s"', (progress, title, nextStep, label) => {
  expect(readProgress(progress)).toMatchObject({ title, nextStep, action: { label } })
})
