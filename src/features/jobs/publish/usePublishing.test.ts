/*
 * Runs usePublishing on a simulated page with a mocked backend, and checks what is stored, asked
 * and sent when drafts, lost responses and reloads meet. The dialogs share one question, which the
 * tests read and answer in place of the member; an action that asks something stays pending until
 * then. Each test starts logged in with a stored draft, and tests of a new job remove or decline
 * it first. The setup does not clear the mocks, so tests that count calls do that themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import * as wc from '@/api/workcore/wc'
import { TransportFailure } from '@/platform/http'
import { formText, router, type Address } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question } from '@/platform/ui'
import { session } from '@/store'
import { writingOf } from './rules'
import { usePublishing } from './usePublishing'

// Takes the names from the real module, so that each export has a mock. The default answer
// succeeds with empty data: a job detail then contains no job, and a save returns no job id.
vi.mock(import('@/api/workcore/wc'), async (original) => {
  const names = Object.keys(await original())
  return Object.fromEntries(names.map((name) => [name, vi.fn(async () => ({ state: 200, data: {} }))])) as never
})

const draft = { jobId: '7', jobName: '采茶', address: '茶园' }
const answerOf = (answer: object) => vi.mocked(wc.jobDetail).mockResolvedValue(answer as never)

/**
 * Opens the form without a job id and answers whether to continue the stored draft. The wait after
 * the answer lets the form fill and the check of the draft's job finish, which nothing else
 * awaits.
 */
async function openPage(goesOn: boolean) {
  const { writing } = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  expect(question.value).toMatchObject({ confirmText: '继续草稿', cancelText: '新的招工单' })
  question.value?.answer(goesOn)
  await new Promise((done) => setTimeout(done))
  return writing.form
}

const tokens = { access_token: 'a', refresh_token: 'r', memberId: 7 }
// Stores the draft anew for each test, because tests may replace or remove it.
beforeEach(() => {
  session.begin(tokens)
  storage.set('wc_job_draft', draft)
})

test('after the login has expired, the draft stays stored but hidden until the member logs in again', async () => {
  session.expire()
  // A question left by an earlier test would otherwise be mistaken for one asked here.
  question.value = null
  onPage(usePublishing, router.relaunch('/wc/publish/index')!)
  expect([question.value, router.current.settings.login]).toEqual([null, true])
  session.begin(tokens)
  expect(storage.get('wc_job_draft')).toEqual(draft)
})

test('starting a new job instead of the stored draft leaves the draft unchanged', async () => {
  expect(await openPage(false)).toMatchObject({ jobId: '', address: '' })
  expect(storage.get('wc_job_draft')).toEqual(draft)
})

test('a reload restores a continued draft without asking, and saving updates the same draft', async () => {
  const form = await openPage(true)
  form.address = '茶园东门'
  // A copy through JSON keeps plain data only, as a reload would, and is cut off from later
  // changes to the first form.
  const kept = JSON.parse(JSON.stringify(router.current.form))
  question.value = null
  // The form is attached before the page is mounted: continueDraft finds isKept in it and takes
  // the stored draft without asking.
  const page = Object.assign(router.relaunch('/wc/publish/index')!, { form: kept })
  const { writing, save } = onPage(usePublishing, page).result
  expect([question.value, writing.form.address]).toEqual([null, '茶园东门'])
  // Without a whole work period, save would only show a toast and send nothing.
  writing.workPeriods = [{ start: '08:00', end: '18:00' }]
  await save()
  expect([question.value, storage.get<typeof draft>('wc_job_draft')?.address]).toEqual([null, '茶园东门'])

  const again = reload('/wc/publish/index')
  await settled()
  expect([question.value, again.writing.form.address]).toEqual([null, '茶园东门'])
  // The restored form equals the stored draft, so nothing counts as unsaved and going back is not
  // refused.
  expect(router.current.refusesBack('user')).toBe(false)
})

test.each([
  ['that the backend still has keeps its id', { state: 200, data: { job: { jobId: '7', status: 0 } } }, '7'],
  ['that the backend has deleted loses its id', { state: 210104 }, ''],
])('a draft %s', async (_, answer, jobId) => {
  // The refusal 210104 ends up in the catch of checkDraft, which then clears the id, so that the
  // next save does not refer to a job the backend no longer has.
  answerOf(answer)
  expect(await openPage(true)).toMatchObject({ ...draft, jobId })
})

// Status 1 makes the job no longer editable. The check of the continued draft then goes on to the
// payment and drops the stored draft.
test('continuing a draft that was already published opens its payment', async () => {
  answerOf({ state: 200, data: { job: { jobId: '7', jobNo: 'ZG7', status: 1 } } })
  await openPage(true)
  expect(question.value).toMatchObject({ title: '待支付', content: expect.stringContaining('ZG7') })
  question.value?.answer(true)
  await vi.waitFor(() => expect(router.current).toMatchObject({ path: '/wc/pay/index', query: { jobId: '7' } }))
  expect(storage.get('wc_job_draft')).toBeFalsy()
})

const PERIODS = '[{"start":"08:00","end":"18:00"}]'
/**
 * Passes firstFault once writingOf has matched its code and unit in the dictionary below. It has
 * no status, so each test that serves it from the backend adds one.
 */
const filled = {
  ...{ jobId: '7', jobNo: 'ZG7', jobName: '采茶', jobCode: 'TEA', priceUnit: '天', unitPrice: 100, quantity: 1 },
  ...{ province: '浙江省', city: '丽水市', district: '松阳县', town: '玉岩镇', address: '茶园', headcount: 1 },
  ...{ workStartDate: '2026-01-01', workEndDate: '2026-01-02', workPeriodsJson: PERIODS },
}
const dictionary = { categories: [{ jobs: [{ code: 'TEA' }] }], units: [{ name: '天' }] }
/**
 * Gives false when no modal is open, so a comparison with text cannot pass by accident.
 */
const content = () => question.value?.kind === 'modal' && question.value.content
const settled = () => new Promise((done) => setTimeout(done))
/**
 * Expects an action that is already running: waits until it asks, agrees, and waits until its
 * request has gone out. The returned promise settles with the action, so callers must not await it
 * while a further dialog is open.
 */
async function confirm(act: Promise<void>) {
  await settled()
  question.value?.answer(true)
  await settled()
  return act
}

test.each([
  ['publish response leads to its payment', '', 1, 'publishJob', '待支付', '/wc/pay/index'],
  ['relist response leads to the job list', '&mode=reshelf', 2, 'saveJob', '已重新上架', '/wc/mine/jobs'],
] as const)('a job edited after a lost %s; the edit is not sent', async (_, mode, status, call, title, next) => {
  vi.mocked(wc.dictionaries).mockResolvedValue({ data: dictionary, state: 200 } as never)
  // Both records can be edited at first: status 0 as a draft, or off the shelf with payment status
  // 1 for relisting.
  answerOf({ state: 200, data: { job: { ...filled, status: mode ? 4 : 0, paymentStatus: mode ? 1 : 0 } } })
  const page = router.relaunch(`/wc/publish/index?jobId=7${mode}`)!
  const { writing, submit } = onPage(usePublishing, page).result
  await settled()
  const sent = vi.mocked(mode ? wc.reshelfJob : wc[call])
  // The request fails without an answer, so its contents stay in doubt. The edit below makes the
  // next contents differ from them.
  sent.mockRejectedValueOnce(new TransportFailure('lost'))
  await confirm(submit())
  writing.form.address = '茶园东门'
  sent.mockResolvedValueOnce({ state: 210105 } as never)
  // The refused second request makes the form look up the job, which now shows that the first one
  // took effect: status 1 with payment status 0, or status 2 with payment status 1.
  answerOf({ state: 200, data: { job: { ...filled, status, paymentStatus: status - 1 } } })
  const sending = confirm(submit())
  await vi.waitFor(() => expect(question.value).toMatchObject({ title }))
  expect(question.value).toMatchObject({ content: expect.stringContaining('这次的修改没有提交') })
  question.value?.answer(true)
  await sending
  await vi.waitFor(() => expect(router.current.path).toBe(next))
})

test('saving a job asks before it replaces an unsent draft on the phone; the backend gets the job either way', async () => {
  // Without an id the draft exists only on the phone. With one, save would replace it without
  // asking.
  storage.set('wc_job_draft', { ...draft, jobId: '' })
  vi.mocked(wc.saveJob).mockClear()
  const { writing, save } = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  question.value?.answer(false)
  await settled()
  Object.assign(writing, { workPeriods: [{ start: '08:00', end: '18:00' }] })
  // Declining must come first, because agreeing replaces the draft. The second round asks again
  // only because the mocked save returns no id: a form with an id keeps the other draft silently.
  for (const replaces of [false, true]) {
    const saving = save()
    await settled()
    expect(question.value).toMatchObject({ content: expect.stringContaining('采茶') })
    question.value?.answer(replaces)
    await saving
    expect(storage.get<typeof draft>('wc_job_draft')?.address).toBe(replaces ? '' : draft.address)
  }
  expect(wc.saveJob).toHaveBeenCalledTimes(2)
})

test('saving a job from the backend does not replace a draft that exists only on the phone', async () => {
  const kept = { ...draft, jobId: '' }
  storage.set('wc_job_draft', kept)
  answerOf({ state: 200, data: { job: { ...filled, status: 0 } } })
  vi.mocked(wc.saveJob).mockClear()
  const { save } = onPage(usePublishing, router.relaunch('/wc/publish/index?jobId=7')!).result
  await settled()
  // No question is answered here, so the test would hang if save asked one. The form's job has an
  // id and can be left to the backend.
  await save()
  expect(wc.saveJob).toHaveBeenCalledOnce()
  expect(storage.get('wc_job_draft')).toEqual(kept)
})

test('leaving an edited job asks for confirmation until the backend has saved all edits', async () => {
  vi.mocked(wc.dictionaries).mockResolvedValue({ data: dictionary, state: 200 } as never)
  answerOf({ state: 200, data: { job: { ...filled, status: 0 } } })
  const page = router.relaunch('/wc/publish/index?jobId=7')!
  page.scroller = document.createElement('div')
  const { writing, save } = onPage(usePublishing, page).result
  await settled()
  page.scroller.dispatchEvent(new Event('pointerdown'))
  writing.form.address = '茶园东门'
  vi.mocked(wc.saveJob)
    .mockRejectedValueOnce(new TransportFailure('lost'))
    .mockImplementationOnce(async () => {
      // Typing while the request runs makes the form differ from what was sent, so the save
      // succeeds but must not mark the form as saved.
      writing.form.address = '茶园西门'
      return { state: 200, data: {} } as never
    })
  const asks = async () => {
    await save()
    const refuses = page.refusesBack('user')
    question.value?.answer(false)
    return refuses
  }
  // The calls run in turn: the first response is lost, the second save misses the text typed
  // meanwhile, and the third covers everything.
  expect([await asks(), await asks(), await asks()]).toEqual([true, true, false])
})

test('submitting an edited job warns of a duplicate if an earlier version may have been published', async () => {
  storage.remove('wc_job_draft')
  const { writing, submit } = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  await settled()
  // The empty id makes the record a new job, although filled has id 7.
  Object.assign(writing, writingOf(filled as never, '', dictionary as never))
  vi.mocked(wc.publishJob).mockRejectedValueOnce(new TransportFailure('lost'))
  await confirm(submit())
  const again = submit()
  await settled()
  // Unchanged contents are sent again under the same request id, by which the backend recognises
  // them, so no warning is needed.
  expect(content()).not.toContain('上次发布')
  question.value?.answer(false)
  await again
  const { address } = writing.form
  writing.form.address = '茶园东门'
  const corrected = submit()
  await settled()
  expect(content()).toContain('上次发布')
  question.value?.answer(false)
  await corrected

  // The backend refuses the original contents, so they were never published: no more warning.
  writing.form.address = address
  // Refusing exactly the contents in doubt clears the doubt. Hence the original address is
  // restored first.
  vi.mocked(wc.publishJob).mockResolvedValueOnce({ state: 255 } as never)
  await confirm(submit())
  writing.form.address = '茶园东门'
  void submit()
  await settled()
  expect(content()).not.toContain('上次发布')
  question.value?.answer(false)
})

test.each([
  ['saved as a draft', { state: 200, data: { jobId: '8' } }],
  ['refused as a draft', { state: 255 }],
])('after a lost publish response, a job that was then %s still warns of a duplicate', async (_, answer) => {
  storage.remove('wc_job_draft')
  const { writing, save, submit } = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  await settled()
  Object.assign(writing, writingOf(filled as never, '', dictionary as never))
  vi.mocked(wc.publishJob).mockRejectedValueOnce(new TransportFailure('lost'))
  await confirm(submit())
  // Neither answer settles the doubt: id 8 may belong to a second job beside the published one,
  // and a refused save says nothing about the publish.
  vi.mocked(wc.saveJob).mockResolvedValueOnce(answer as never)
  await save()
  writing.form.address = '茶园东门'
  void submit()
  await settled()
  const text = content()
  // Answers before the check, so that a failing expectation leaves no open question behind.
  question.value?.answer(false)
  expect(text).toContain('上次发布')
})

test.each([
  ['rejected for its fields can be sent again without a warning', { status: 400, error: 'Bad Request' }, false],
  ['resent after a server error warns of a duplicate', { status: 500, error: '400 Bad Request from POST /pay' }, true],
])('a new job %s', async (_, answer, warns) => {
  storage.remove('wc_job_draft')
  const { writing, submit } = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  await settled()
  Object.assign(writing, writingOf(filled as never, '', dictionary as never))
  vi.mocked(wc.publishJob).mockResolvedValueOnce(answer as never)
  await confirm(submit())
  writing.form.address = '茶园东门'
  void submit()
  await settled()
  expect(String(content()).includes('上次发布')).toBe(warns)
  question.value?.answer(false)
})

test('a new job gets its own request id, even if an earlier draft with the same contents was saved', async () => {
  storage.remove('wc_job_draft')
  async function openFilled() {
    const form = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
    // Declines the draft that the first form has stored; the first time there is none.
    question.value?.answer(false)
    await settled()
    Object.assign(form.writing, writingOf(filled as never, '', dictionary as never))
    return form
  }
  vi.mocked(wc.saveJob).mockClear()
  // The lost response keeps the request id for the second save. The id in the second response ends
  // its use, so the publish of an equal job must get another one.
  vi.mocked(wc.saveJob).mockRejectedValueOnce(new TransportFailure('lost'))
  vi.mocked(wc.saveJob).mockResolvedValueOnce({ state: 200, data: { jobId: '7' } } as never)
  const first = await openFilled()
  await first.save()
  await first.save()
  const second = await openFilled()
  vi.mocked(wc.publishJob).mockClear()
  await confirm(second.submit())
  const [lost, repeated] = vi.mocked(wc.saveJob).mock.calls.map(([{ requestId }]) => requestId)
  expect(repeated).toBe(lost)
  expect(vi.mocked(wc.publishJob).mock.calls).toEqual([[expect.not.objectContaining({ requestId: lost })]])
})

/**
 * Simulates a reload: the form's text is read before relaunch replaces the current page, and then
 * attached to the new page before it is mounted.
 */
const reload = (path: Address) => {
  const form = JSON.parse(formText(router.current.form))
  question.value = null
  return onPage(usePublishing, Object.assign(router.relaunch(path)!, { form })).result
}

test('a publish request without a response is repeated with its id after a reload; a day later the user is warned', async () => {
  storage.remove('wc_job_draft')
  vi.mocked(wc.publishJob).mockClear()
  const before = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  await settled()
  Object.assign(before.writing, writingOf(filled as never, '', dictionary as never))
  // Never settles, so the page is reloaded while the request is still running. That works only
  // because the contents in doubt are stored before sending.
  vi.mocked(wc.publishJob).mockReturnValue(new Promise(() => {}))
  void confirm(before.submit())
  // Two waits match the two steps of confirm: the first lets it answer the question, the second
  // lets the request go out.
  await settled()
  await settled()
  const { submit } = reload('/wc/publish/index')
  await settled()
  const again = submit()
  await settled()
  expect(content()).not.toContain('上次发布')
  question.value?.answer(true)
  void again
  await settled()
  const [[first], [second]] = vi.mocked(wc.publishJob).mock.calls
  expect(second).toEqual(first)

  const later = reload('/wc/publish/index')
  await settled()
  // Moves the clock on by 24 hours, after which the request id is no longer remembered. Only Date
  // is faked, because settled needs a real setTimeout.
  vi.useFakeTimers({ now: Date.now() + 86_400_000, toFake: ['Date'] })
  void later.submit()
  await settled()
  vi.useRealTimers()
  expect(content()).toContain('上次发布')
})

test('after a reload a job keeps the fields edited here, and takes all others from the newer record', async () => {
  vi.mocked(wc.dictionaries).mockResolvedValue({ data: dictionary, state: 200 } as never)
  answerOf({ state: 200, data: { job: { ...filled, status: 0 } } })
  const before = onPage(usePublishing, router.relaunch('/wc/publish/index?jobId=7')!).result
  await settled()
  before.writing.form.requirement = '细心'
  // Saving makes the requirement part of the record, so the newer '守时' replaces it after the
  // reload. The address is edited afterwards and therefore survives.
  await before.save()
  before.writing.form.address = '茶园东门'
  answerOf({ state: 200, data: { job: { ...filled, unitPrice: 120, requirement: '守时', status: 0 } } })
  const { writing } = reload('/wc/publish/index?jobId=7')
  await settled()
  expect(writing.form).toMatchObject({ address: '茶园东门', unitPrice: 120, requirement: '守时' })
})
