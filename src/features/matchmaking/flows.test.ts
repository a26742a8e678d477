/*
 * Runs the composables behind the matchmaking pages against a mocked `http` and checks what they
 * send, where they lead and what they leave in storage. A test scripts the backend's answers by
 * name, opens a page, moves fake time forward with `pass` and then reads the requests through
 * `sentTo`. Answers that a test leaves out count as failed requests, which several tests rely on.
 * Session, storage and router are shared module state, so they are reset between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { http } from '@/platform/http'
import { formText, router, type Address } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { session, useStore } from '@/store'
import { useConsents } from './account/useConsents'
import { useDataCounts } from './account/useDataCopy'
import { useRealName } from './account/useRealName'
import { useMatchmakerHome } from './matchmaker/useMatchmakerHome'
import { useMessages } from './messages/useMessages'
import { handOverRegistration } from './opening/handOver'
import { useOpening } from './opening/useOpening'
import { useQualification } from './qualification/useQualification'
import { basicBody, basicFormOf, setPendingBasic } from './profile/basic'
import { useBasicStep } from './profile/useBasicStep'
import { useOptionalStep } from './profile/useOptionalStep'
import { stored } from './shared/stored'
import { useMatchmakerEntry } from './shared/useMatchmakerEntry'
import { backend, ok, open, pass, sentTo } from './testing'

// Replaces the `http` function alone and keeps the module's other exports. Vitest hoists this call
// above the imports, so the composables already receive the mock.
vi.mock(import('@/platform/http'), async (original) => ({ ...(await original()), http: vi.fn() }))

// Fake timers must be in place before a page opens, or its delayed navigation would run on real
// time. The mock reset drops the answers that the previous test scripted.
beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(http).mockReset()
  session.end()
  storage.clear()
})
afterEach(() => vi.useRealTimers())

/**
 * Ticks both agreements and submits twice, like a repeated tap. Callers compare the requests with
 * a list of one, so a second request would fail them. The final second lets delayed navigation
 * finish.
 */
async function agree(address: Address) {
  const { ticks, submit } = open(address, useOpening)
  Object.assign(ticks, { lyService: true, single: true })
  await submit()
  await submit()
  await pass(1000)
}

test.each([
  [{ target: '/ly/mm/qualification', tab: '/pages/user/user' }, ['/pages/user/user', '/ly/mm/qualification']],
  [{ tab: '/pages/user/user', nextPath: '/ly/verify/index' }, ['/ly/verify/index']],
  [{ nextPath: '/nowhere' }, ['/ly/inherit/todo']],
])('given %o, opening an account sends one request and leads to %o', async (given: Record<string, string>, pages) => {
  backend({ activate: ok({ nextPath: given.nextPath }) })
  stored.inheritDraft.set({ idempotentKey: 'K', fields: [] })
  stored.afterActivate.set(given.target)
  stored.afterActivateBack.set(given.tab)
  await agree('/ly/agreement/index?mode=inherit')
  expect(sentTo('activate')).toMatchObject([{ idempotentKey: 'K' }])
  // Compares the whole page stack, so an agreement page left underneath would fail too.
  expect(router.pages.map(({ path }) => path)).toEqual(pages)
})

// The code must reach the request without passing through storage: the stored form equals the
// input without `smsCode`, while the request still carries it.
test('a registration stores neither the SMS code nor a second copy of the token on the phone', async () => {
  backend({ register: ok({ token: 'T', mobile: '13700000000', inheritPending: 1 }), getInfo: ok({ memberId: 7 }) })
  const form = { mobile: '13700000000', nickname: '阿杰', gender: 1, birthYear: 1990, regionCode: '', inviteCode: '' }
  handOverRegistration({ ...form, smsCode: '246810' })
  expect(storage.get('ly_reg_form')).toEqual(form)
  await agree('/ly/agreement/index')
  expect(sentTo('register')).toMatchObject([{ smsCode: '246810' }])
  // `toEqual` rejects additional properties, so a token inside `ly_user` would fail here.
  expect([storage.get('USER_ACCESS_TOKEN'), storage.get('ly_user')]).toEqual([
    'T',
    { mobile: form.mobile, inheritPending: 1 },
  ])
  expect(router.current.path).toBe('/ly/inherit/confirm')
})

// The expected triple is token, member id and `addressId`. The address stands for data tied to a
// member: it survives while the owner is still member 7 and is gone once the number belongs to
// member 8.
test.each([
  ['a second number of the same member', 7, ['T', 7, 5]],
  ['the member’s own number, though the backend does not name the owner,', undefined, ['T', 7, 5]],
  ['another member’s number', 8, ['T', 8, undefined]],
])('registering with %s continues as the owner of the number', async (_, memberId, found) => {
  const login = { access_token: 'a', refresh_token: 'r', memberId: 7 }
  session.begin(login)
  useStore().login(login)
  useStore().setUserCenterData({ memberId: 7, memberMobile: '13700000000' })
  storage.set('addressId', 5)
  // Without a member id `getInfo` is refused. What still ties the number to member 7 is
  // `memberMobile` in the store, which equals the mobile in the form.
  backend({ register: ok({ token: 'T' }), getInfo: memberId ? ok({ memberId }) : { state: 255 } })
  const form = { mobile: '13700000000', nickname: '阿杰', gender: 1, birthYear: 1990, regionCode: '', inviteCode: '' }
  handOverRegistration({ ...form, smsCode: '246810' })
  await agree('/ly/agreement/index')
  expect([session.token, session.memberId, storage.get('addressId')]).toEqual(found)
  expect(storage.get('ly_user')).toEqual({})
  expect(router.current.path).toBe('/ly/inherit/todo')
})

// Only the family step in status 0 submits for audit, and it then leads home. In status 3 the same
// step saves with `submitAudit: 0` and stays where it is.
test.each([
  ['personal', 0, { job: '教师', hobby: '', submitAudit: 0 }, '/ly/profile/family'],
  ['family', 0, { maritalStatus: 1, submitAudit: 1 }, '/ly/home/index'],
  ['family', 3, { submitAudit: 0 }, '/ly/profile/family'],
] as const)('the %s step in status %i sends %j and leads to %s', async (step, profileStatus, body, next) => {
  backend({ detail: ok({ userId: 7, profileStatus }), save: ok() })
  // Leaves fields of the first step pending for user 7, the id that `detail` returns; the personal
  // step must send `job` along with its own fields.
  setPendingBasic(7, basicBody(basicFormOf({ job: '教师' })))
  const { save } = open(`/ly/profile/${step}?edit=1`, () => useOptionalStep(step))
  await pass()
  // Neither call is awaited, so the second starts while the first is still running. One body is
  // expected, so the second must send nothing.
  void save()
  void save()
  await pass(800)
  expect(sentTo('save')).toMatchObject([body])
  expect(router.current.path).toBe(next)
})

const TYPED = { avatar: 'a', realNameMask: '叶晓雯', idcardNo: '331124960315002', gender: 2, singlePromise: 1 }
/**
 * Height and weight are strings, as the form holds them; the backend's details further down give
 * them as numbers.
 */
const PAPERS = { idcardFrontUrl: 'f', idcardBackUrl: 'b', height: '160', weight: '50', education: 5, job: '教师' }

// Three requests are traced. `next` sends the first step and moves on without showing the refusal;
// the first `save` repeats those fields, is refused and shows why; the second `save` leaves them
// out, so that the refused fields no longer block the second step.
test('the second step shows why the fields of the first were refused, and can then be saved without them', async () => {
  backend({ detail: ok({ userId: 7 }), save: { state: 255, msg: '身份证号已被使用' } })
  const { form, next } = open('/ly/profile/basic', useBasicStep)
  await pass()
  Object.assign(form, TYPED, PAPERS)
  next()
  await pass()
  const { save } = open('/ly/profile/personal', () => useOptionalStep('personal'))
  await pass()
  await save()
  expect(shownToast.value?.text).toBe('身份证号已被使用')
  await save()
  expect(sentTo('save')).toEqual([
    expect.objectContaining({ job: '教师' }),
    expect.objectContaining({ job: '教师' }),
    expect.not.objectContaining({ job: '教师' }),
  ])
})

// Unlike the refusal with state 255 above, state 500 says nothing about the fields themselves, so
// they stay pending and go out with both saves.
test('the second step sends the fields of the first again if the backend was busy', async () => {
  backend({ detail: ok({ userId: 7 }), save: { state: 500 } })
  setPendingBasic(7, basicBody(basicFormOf({ job: '教师' })))
  const { save } = open('/ly/profile/personal', () => useOptionalStep('personal'))
  await pass()
  await save()
  await save()
  expect(sentTo('save')).toMatchObject([{ job: '教师' }, { job: '教师' }])
})

// A refused save still counts as an attempt with the current input, so leaving raises no question.
// Changing `job` afterwards makes the form differ from what was sent, and the warning returns.
test('after a refused save, the first step can be left without a warning, but not after further input', async () => {
  const filled = { avatar: 'a', realNameMask: '叶晓雯', idcardNo: '331124960315002', gender: 2, singlePromise: 1 }
  const papers = { idcardFrontUrl: 'f', idcardBackUrl: 'b', height: 160, weight: 50, education: 5 }
  backend({ detail: ok({ userId: 7, ...filled, ...papers }), save: { state: 255, msg: '请先完成实名认证' } })
  const { form, submit, mayLeave } = open('/ly/profile/basic', useBasicStep)
  await pass()
  form.job = '教师'
  await submit()
  void mayLeave()
  expect([sentTo('save').length, question.value]).toEqual([1, null])
  form.job = '医生'
  // Not awaited, since nobody answers the question here; it must already be open right after the
  // call.
  void mayLeave()
  expect(question.value).toMatchObject({ title: '内容尚未保存' })
})

// `detail` contains none of the typed values, so the reopened form can only have them from what
// the app itself kept. The second row shows that this also works without a user id to file them
// under.
test.each([
  ['a member', { userId: 7 }],
  ['a new member without a user id', null],
])('%s finds the first step as typed after a refused save', async (_, detail) => {
  backend({ detail: ok(detail), save: { state: 255 } })
  const { form, next } = open('/ly/profile/basic', useBasicStep)
  await pass()
  Object.assign(form, TYPED, PAPERS)
  next()
  await pass()
  const reopened = open('/ly/profile/basic', useBasicStep)
  await pass()
  expect(reopened.form).toMatchObject({ ...TYPED, ...PAPERS })
})

// In status 0 the typed job wins over the newly loaded one, while the untouched height still takes
// the backend's 160. In status 1 the backend's job replaces the typed one, so nothing is unsaved
// and leaving is not refused.
test.each([
  [0, '医生', true],
  [1, '教师', false],
])('a reload keeps typed input unless the profile is in audit: status %i, job %s', async (profileStatus, job, asks) => {
  backend({ detail: ok({ userId: 7, job: '护士' }) })
  const { form } = open('/ly/profile/basic', useBasicStep)
  await pass()
  form.job = '医生'
  // Passes the form through its text and back, because only plain data outlives a reload.
  const kept = JSON.parse(formText(router.current.form))
  backend({ detail: ok({ userId: 7, job: '教师', height: 160, profileStatus }) })
  const page = Object.assign(router.relaunch('/ly/profile/basic')!, { form: kept })
  const { result } = onPage(useBasicStep, page)
  await pass()
  expect(result.form).toMatchObject({ job, height: '160' })
  expect(page.refusesBack('user')).toBe(asks)
  // Closes the question opened in the first row, as `beforeEach` does not reset it; in the second
  // row there is none.
  question.value?.answer(false)
})

// Both responses mean that the member has no account yet, though they differ in code and only one
// has a message.
test.each([{ code: 200208 }, { code: 266, msg: '尚未注册vu账号' }])(
  'with the response %j, all matchmaker pages lead to opening an account, and back to the qualification page',
  async (answer) => {
    backend({ qualification: answer })
    await open('/pages/user/user', useMatchmakerEntry)()
    expect([router.current.path, shownToast.value?.text]).toEqual(['/ly/inherit/confirm', '请先开通vu账号'])
    expect(stored.afterActivate.get()).toBe('/ly/mm/qualification')

    // Clears the target that the entry stored, so the last expectation proves that the
    // qualification page sets it by itself.
    stored.afterActivate.remove()
    open('/ly/mm/home', useMatchmakerHome)
    // Covers the 400 ms that `useMatchmakerHome` waits before it leaves, which keeps its hint
    // readable.
    await pass(400)
    expect(router.current.path).toBe('/ly/mm/qualification')
    open('/ly/mm/qualification', useQualification)
    await pass(600)
    expect(router.current.path).toBe('/ly/inherit/confirm')
    expect(stored.afterActivate.get()).toBe('/ly/mm/qualification')
  },
)

// Message 2 comes back on the second page with the id `'2'`; it must count as the same message
// although the type differs. The list ends at three rows, which matches the total.
test('a further page leaves out messages already listed; a message opens even if it cannot be marked as read', async () => {
  const message = (notifyId: number | string) => ({ notifyId, readStatus: 0, actionPath: '/ly/safety/index' })
  const { lists, open: openMessage, isRead } = open('/ly/message/index', useMessages)
  backend({ list: ok({ list: [message(1), message(2)], pagination: { total: 3 } }) })
  await lists.all.reload()
  backend({ list: ok({ list: [message('2'), message(3)], pagination: { total: 3 } }) })
  await lists.all.more()
  expect(lists.all).toMatchObject({ rows: [1, 2, 3].map(message), state: 'no_more_data' })
  // No answer is scripted for marking as read, so that request fails. The toast reports it, the
  // message stays unread, and its page opens all the same.
  await openMessage(lists.all.rows[0])
  expect([shownToast.value?.text, isRead(lists.all.rows[0])]).toEqual(['标记已读失败', false])
  expect(router.current.path).toBe('/ly/safety/index')
})

// Withdrawal goes ahead only if the orders were loaded and none stands in its way: a failed
// request blocks it just as an order in status 6 does, while status 8 does not.
test.each([
  [{ state: 500 }, 0],
  [ok({ list: [{ orderStatus: 6 }] }), 0],
  [ok({ list: [{ orderStatus: 8 }] }), 1],
])('with the orders %j, withdrawing a consent sends %i requests', async (mine, times) => {
  backend({ mine, withdraw: ok() })
  const { turn } = open('/ly/consent/index', useConsents)
  void turn(
    { consentType: 4, consentTypeDesc: '', consentResult: 1, consentResultDesc: '', agreementVersion: '' },
    false,
  )
  // `turn` waits for answers, so each round confirms whatever question is open and lets requests
  // proceed until it has finished. This holds for any number of questions.
  while (turn.busy.value) {
    question.value?.answer(true)
    await pass()
  }
  expect(sentTo('withdraw')).toHaveLength(times)
})

// Only `rights` is answered, with an empty list, and so shows a real zero. The dash keeps an
// unknown count from looking like none.
test('a count that could not be loaded is shown as "—"', async () => {
  backend({ rights: ok([]) })
  const counts = open('/ly/my-data/index', useDataCounts)
  await pass()
  expect(counts.value.map((row) => row[2])).toEqual(['—', '—', '—', '0 条', '—', '近 90 天'])
})

// An empty answer is a result and means not verified. A failed one keeps the placeholder that is
// also shown before loading, so the page never claims a status it does not know.
test.each([
  ['an account without a progress record', '未认证', { progress: ok() }],
  ['an account whose progress did not load', '--', {}],
])('%s has the real-name status "%s"', async (_, title, answers) => {
  backend(answers)
  const { state } = open('/ly/verify/index', useRealName)
  expect(state.value.title).toBe('--')
  await pass()
  expect(state.value.title).toBe(title)
})
