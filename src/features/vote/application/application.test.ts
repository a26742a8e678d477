/*
 * Checks the application form from its plain rules up to the pages that use it. Some tests call
 * the checks and converters directly, others open `useStep` or `useUploads` on a page made for the
 * test, with the backend calls mocked. There a form travels through the storage: one step stores
 * it, and another step or a reopened page reads it back. Mocks and storage are shared by the whole
 * module, so `beforeEach` resets both, and each test sets up the responses and the stored form
 * that it needs.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { reactive } from 'vue'
import { upload } from '@/api/oss/common'
import { voteActivityGetDetail } from '@/api/school/front/voteActivity'
import { voteApplicationGetUserApplication, voteApplicationSign } from '@/api/school/front/voteApplication'
import { owner } from '@/platform/owner'
import { router, type Query } from '@/platform/page'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { clearMemberStorage, storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { session } from '@/store/session'
import { choosePictures, shrinkPhoto } from '@/utils/pictures'
import { LoginExpired } from '@/utils/request'
import { fieldFinding } from './fields'
import {
  awardsFinding,
  buildForm,
  cutAddress,
  fieldsFinding,
  signBodyOf,
  userApplicationOf,
  withFinishedUploads,
  worksFinding,
  type ApplicationForm,
} from './form'
import { TransportFailure } from '@/platform/http'
import { filingOf, keepForm, settleFiling, startAnew, storedForm } from './stored'
import { useStep } from './useStep'
import { useUploads } from './useUploads'

vi.mock('@/api/oss/common')
vi.mock('@/api/school/front/voteActivity')
vi.mock('@/api/school/front/voteApplication')
vi.mock('@/utils/pictures', () => ({ choosePictures: vi.fn(), shrinkPhoto: vi.fn(async (file) => file) }))

/**
 * The id equals the type, so `field(8)` is the picture field with id 8. `fieldProperty` 1 makes it
 * optional, and `more` can pass 2 to require it.
 */
const field = (fieldType: number, more = {}) => ({
  id: fieldType,
  activityId: 57,
  fieldName: '项',
  fieldType,
  fieldProperty: 1,
  ...more,
})
const awards = [
  { id: 3, activityId: 57, rewardName: '人气', rewardType: 1 },
  { id: 7, activityId: 57, rewardName: '创意', rewardType: 2 },
]
/**
 * Tests address these fields by position: 0 is the subject name, 1 a plain text and 2 the picture.
 */
const detail = { id: 57, fieldList: [field(1, { fieldRemark: 'subjectName' }), field(7), field(8)], rewardList: awards }
/**
 * The submitted counterpart of `detail`. The field ids mix the string '1' with numbers, so they
 * must be compared as text, and an award carries its id in `rewardId`.
 */
const record = {
  applyState: 2,
  fieldList: [
    { ...field(1), fieldId: '1', applicationContent: '采茶忙' },
    { ...field(7), fieldId: 7, applicationContent: '旧口号' },
    { ...field(8), fieldId: 8, applicationContent: 'https://img.example.com/a.cover.png' },
  ],
  activityVO: { rewardList: awards },
  signImgList: [],
  rewardList: awards.map(({ id, ...award }) => ({ ...award, rewardId: id, rewardContent: '甲', voteNum: 2 })),
}
const filed = () => userApplicationOf(record)
/**
 * A timer callback runs after the pending promise callbacks, so awaiting this lets the mocked
 * responses be processed. It would hang under fake timers.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

// `storedForm` gives a guest nothing, so each test starts with a member's login data in an
// otherwise empty storage.
beforeEach(() => {
  vi.resetAllMocks()
  storage.clear()
  storage.set('USER_ACCESS_TOKEN', 'token')
  storage.set('USER_INFO', { memberId: 88 })
})

// Only the empty string counts as empty, so a single space satisfies the required field of type 1.
// It also passes as a number, because `Number(' ')` is 0. Type 5 wants a 1 and ten more
// characters, not necessarily digits: '1abcdefghij' has 11 and passes, '138001380001' has 12 and
// fails.
test.each([
  [1, '', { fieldProperty: 2 }, '项不能为空'],
  [1, ' ', { fieldProperty: 2 }, undefined],
  [4, ' ', {}, undefined],
  [4, '-1.5e3', {}, undefined],
  [4, '12a', {}, '请输入正确格式的项'],
  [5, '', {}, undefined],
  [5, '1abcdefghij', {}, undefined],
  [5, '138001380001', {}, '请输入正确格式项'],
  [6, 'ftp://a', {}, '请输入http开头的项'],
  [8, 'blob:a', { progress: 98 }, '请等项上传成功'],
])('a field of type %i with "%s" and %j gives the message: %s', (kind, applicationContent, more, finding) => {
  expect(fieldFinding({ ...field(kind, more), applicationContent, applicationText: '' }) || undefined).toBe(finding)
})

test('the main award always needs a nomination, other awards only once they have votes', () => {
  // `fresh` has no `voteNum`, so its second award may stay empty. `changed` takes `voteNum` 2 from
  // the submitted record, so clearing that nomination is an error.
  const [fresh, changed] = [buildForm(detail), buildForm(detail, filed())]
  expect(awardsFinding(fresh)).toBe('人气不能为空')
  fresh.rewardList[0].rewardContent = '甲'
  changed.rewardList[1].rewardContent = ''
  expect([awardsFinding(fresh), awardsFinding(changed)]).toEqual([undefined, '创意不能为空'])
})

const picture = (progress: number, url = '') => ({ img: 'a.png', progress, url })
const withVideo = { coverImg: picture(100), signVideo: { img: 'a.mp4' } }
test.each<[string | undefined, Partial<ApplicationForm>]>([
  ['请上传视频封面', {}],
  ['请上传视频', { coverImg: picture(5) }],
  ['视频封面正在上传中', { ...withVideo, coverImg: picture(5) }],
  ['请上传图片', withVideo],
  ['第2张图片正在上传中', { ...withVideo, signImgList: [picture(100, ' http://a'), picture(98)] }],
  ['第1张图片的链接不规范，请输入http开头的网址', { ...withVideo, signImgList: [picture(100, 'www.a')] }],
  [undefined, { ...withVideo, signImgList: [picture(100)] }],
])('the check of the uploaded works says: %s', (finding, works) => {
  expect(worksFinding({ ...buildForm({ ...detail, videoRequirement: 1, imgRequirement: 1 }), ...works })).toBe(finding)
})

// The host is cut only if '.co' or '.com' stands directly before the first slash of the path. In
// '.com.cn' another label follows, and in the third case '.com' belongs to the path.
test.each([
  ['https://img.example.co/b/a.cover.png', '/b/a.cover.png'],
  ['https://img.example.com.cn/a.png', 'https://img.example.com.cn/a.png'],
  ['https://img.example.cn/x.com/a.png', 'https://img.example.cn/x.com/a.png'],
])('the picture address %s is sent as %s', (address, sent) => expect(cutAddress(address)).toBe(sent))

test('an edited application sends the input as shown, and no works if the campaign asks for none', () => {
  const form = buildForm(detail, filed())
  // Only `applicationContent` is emptied; `applicationText` still holds '旧口号', which must not get
  // into the body in its place.
  form.fieldList[1].applicationContent = ''
  const body = signBodyOf(form, { activityId: '57', applicationId: '301', submitType: '2' })
  expect(body.fieldList.map((one) => one.applicationContent)).toEqual(['采茶忙', '', '/a.cover.png'])
  expect(body).toMatchObject({ subjectName: '采茶忙', submitType: '2', rewardList: [{ rewardId: 3 }, { rewardId: 7 }] })
  expect(body).not.toHaveProperty('signImgList')
})

test('an award without a `rewardId` is submitted with its own id', () => {
  const rewardList = awards.map((award) => ({ ...award, rewardId: null }))
  const form = buildForm({ ...detail, rewardList })
  form.rewardList.forEach((award) => (award.rewardContent = '甲'))
  expect(signBodyOf(form, { activityId: '57' }).rewardList).toMatchObject([{ rewardId: 3 }, { rewardId: 7 }])
})

test('a second tap or a reload does not submit an application again, and "back" opens its result', async () => {
  const redirect = vi.spyOn(router, 'redirect').mockReturnValue(null)
  vi.mocked(voteApplicationSign).mockResolvedValue({ code: 200, data: { applicationId: 9 } })
  const asked = { activityId: '57' }
  keepForm(asked, buildForm(detail, filed()))
  function open() {
    const page = new Page('/vote/application/step-2', asked)
    vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
    return onPage(() => useStep(2), page)
  }
  const { result: step, close } = open()
  await step.onSubmit(step.form.value!, awardsFinding, 3000)
  // The guard keeps id 9 from the first response, so this call sends nothing.
  await step.onSubmit(step.form.value!, awardsFinding, 3000)
  expect(voteApplicationSign).toHaveBeenCalledOnce()
  void step.onBack()
  close()
  open().page.fire('show')
  const result = { path: '/vote/result/index', query: { activityId: '57', applicationId: 9 } }
  // One redirect comes from `onBack`, the other from showing the reopened page.
  expect(redirect.mock.calls).toEqual([[result], [result]])
})

test('after a refusal, the form contains fields that were added meanwhile, and keeps the earlier input', async () => {
  const asked = { activityId: '57', applicationId: '301', edit: 'true' }
  const form = { ...buildForm(detail, filed()), sentAt: 5, filed: 'hash' }
  // This cleared input must stay empty when the form is rebuilt, although its `applicationText`
  // still holds the old text.
  form.fieldList[1].applicationContent = ''
  keepForm(asked, form)
  const added = field(2, { id: 9, fieldName: '口号', fieldProperty: 2 })
  const now = { ...detail, fieldList: [...detail.fieldList, added] }
  vi.mocked(voteApplicationSign).mockResolvedValue({ code: 255, msg: '口号不能为空', data: { applicationId: '' } })
  let arrive = () => {}
  // The response stays open until `arrive` is called, which shows that "back" waits for the new
  // fields before it redirects.
  vi.mocked(voteActivityGetDetail).mockReturnValue(
    new Promise((resolve) => (arrive = () => resolve({ code: 200, data: now }))),
  )
  const { result: step } = onPage(() => useStep(2), new Page('/vote/application/step-2', asked))
  await step.onSubmit(step.form.value!, awardsFinding, 3000)
  expect(shownToast.value).toMatchObject({ text: '口号不能为空' })
  const redirect = vi.spyOn(router, 'redirect').mockReturnValue(null)
  const back = step.onBack()
  await settled()
  expect(redirect).not.toHaveBeenCalled()
  arrive()
  await back
  expect(redirect).toHaveBeenCalledOnce()
  const first = await onPage(() => useStep(1), new Page('/vote/application/step-1', asked)).result.loadForm()
  // The new submit must not overwrite the earlier `sentAt` 5. Both values have to be carried over
  // separately, since `buildForm` does not copy them.
  expect(first).toMatchObject({ sentAt: 5, filed: 'hash', rewardList: [{ rewardContent: '甲' }, {}] })
  // The picture keeps its full address here; the host is cut only in the submitted body. The last
  // entry is the added field, which is empty and required, so the check below fails.
  expect(first.fieldList.map((one) => one.applicationContent)).toEqual([
    '采茶忙',
    '',
    'https://img.example.com/a.cover.png',
    '',
  ])
  expect(fieldsFinding(first)).toBe('口号不能为空')
})

test('after a refusal "back" waits at most 5 seconds for the new fields', async () => {
  vi.useFakeTimers()
  // Runs even if an expectation fails, so later tests get real timers for `settled`.
  onTestFinished(() => void vi.useRealTimers())
  const redirect = vi.spyOn(router, 'redirect').mockReturnValue(null)
  const asked = { activityId: '57' }
  keepForm(asked, buildForm(detail, filed()))
  vi.mocked(voteApplicationSign).mockResolvedValue({ code: 255, msg: '口号不能为空', data: { applicationId: '' } })
  vi.mocked(voteActivityGetDetail).mockReturnValue(new Promise(() => {}))
  const { result: step } = onPage(() => useStep(2), new Page('/vote/application/step-2', asked))
  await step.onSubmit(step.form.value!, awardsFinding, 3000)
  void step.onBack()
  await vi.advanceTimersByTimeAsync(5000)
  expect(redirect).toHaveBeenCalledExactlyOnceWith({ path: '/vote/application/step-1', query: asked })
})

test('each application stores its own input while typing; editing starts with the submitted data', async () => {
  vi.mocked(voteActivityGetDetail).mockResolvedValue({ code: 200, data: detail })
  vi.mocked(voteApplicationGetUserApplication).mockResolvedValue({ code: 200, data: record })
  // The mock would answer either query with `record`, so the empty text found first proves that a
  // new application does not take it over.
  const asked: Query[] = [{ activityId: '57' }, { activityId: '57', applicationId: '301', edit: 'true' }]
  const found = []
  for (const query of asked) {
    const { result: step } = onPage(() => useStep(1), new Page('/vote/application/step-1', query))
    const form = await step.loadForm()
    found.push(form.fieldList[0].applicationContent)
    form.fieldList[0].applicationContent += '新'
    await settled()
  }
  expect(found).toEqual(['', '采茶忙'])
  expect(asked.map((one) => storedForm(one)?.fieldList[0].applicationContent)).toEqual(['新', '采茶忙新'])
  clearMemberStorage()
  expect(storedForm(asked[0])).toBeUndefined()
})

test('the back key opens the previous step, and asks before changes are lost', async () => {
  const redirect = vi.spyOn(router, 'redirect').mockReturnValue(null)
  vi.mocked(voteActivityGetDetail).mockResolvedValue({ code: 200, data: detail })
  vi.mocked(voteApplicationGetUserApplication).mockResolvedValue({ code: 200, data: record })
  const asked = { activityId: '57', applicationId: '301', edit: 'true' }
  function open(step: 1 | 2) {
    const page = new Page(`/vote/application/step-${step}`, asked)
    vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
    return onPage(() => useStep(step), page)
  }
  async function goBack({ page }: ReturnType<typeof open>) {
    // Drops the calls of earlier presses, so `lastCall` belongs to this one.
    redirect.mockClear()
    expect(page.fire('back', 'user')).toContain(true)
    await settled()
    const asks = !!question.value
    // Declining closes the question, so it is not still open at the next press.
    question.value?.answer(false)
    return asks ? 'asks' : (redirect.mock.lastCall?.[0] as { path: string }).path
  }
  const first = open(1)
  const form = await first.result.loadForm()
  first.result.goOn(form, () => undefined, 2)
  // Nothing was changed yet, so step 1 leaves for the result without asking.
  expect([await goBack(open(2)), await goBack(open(1))]).toEqual(['/vote/application/step-1', '/vote/result/index'])
  const later = open(2)
  later.result.form.value!.rewardList[0].rewardContent = '乙'
  await settled()
  // Going from step 2 to step 1 loses nothing and needs no question. Leaving step 1 would lose
  // '乙', so it asks.
  expect([await goBack(later), await goBack(open(1))]).toEqual(['/vote/application/step-1', 'asks'])
})

test('a form is restored when its member logs in again, even if the app has restarted meanwhile', async () => {
  const redirect = vi.spyOn(router, 'redirect').mockReturnValue(null)
  const asked = { activityId: '57' }
  owner.become(88)
  // An application that was submitted earlier must not replace the form.
  await filingOf(asked).send(async () => 9)
  keepForm(asked, buildForm(detail, filed()))
  session.expire()
  const [first, second] = ([1, 2] as const).map((step) =>
    onPage(() => useStep(step), new Page(`/vote/application/step-${step}`, asked)),
  )
  // No empty form is shown before the login: its input would be lost.
  await expect(first.result.loadForm()).rejects.toThrow(LoginExpired)
  session.keepTokens({ access_token: 'new', refresh_token: '' })
  storage.set('USER_INFO', { memberId: 88 })
  // Step 2 is not told to load; being shown again makes it pick up the form.
  second.page.fire('show')
  const form = await first.result.loadForm()
  for (const { fieldList } of [form, second.result.form.value!]) expect(fieldList[0].applicationContent).toBe('采茶忙')
  first.result.goOn(form, () => undefined, 2)
  // A single redirect also shows that neither page went to the result of application 9.
  expect(redirect).toHaveBeenCalledExactlyOnceWith({ path: '/vote/application/step-2', query: asked })
  owner.become(undefined)
})

/**
 * Leaves the state after a submit without a response: the form is stored with its `sentAt`, and
 * `filingOf` reports the outcome as unknown. Month index 4 is May, which matches the `createTime`
 * of the row that settles it.
 */
async function loseSending(asked: Query) {
  keepForm(asked, { ...buildForm(detail, filed()), sentAt: new Date(2026, 4, 1, 10).getTime() })
  await filingOf(asked)
    .send(() => Promise.reject(new TransportFailure('request:fail')))
    .catch(() => {})
}
const isOpen = (asked: Query) => [!!storedForm(asked), filingOf(asked).unknown]

test('after a lost response, the stored form is removed once the list contains the application', async () => {
  const asked = { activityId: '57' }
  await loseSending(asked)
  const row = { id: 9, applyState: 1, createTime: '2026-05-01 10:00:00', subjectName: '采茶忙' }
  // Each row fails one of the two conditions: the first has another name, the second is a day
  // older than `sentAt`. The matching row below has exactly the time of `sentAt` and passes,
  // because a minute of clock difference is allowed.
  settleFiling(asked, [
    { ...row, subjectName: '别的' },
    { ...row, createTime: '2026-04-30 10:00:00' },
  ])
  expect(isOpen(asked)).toEqual([true, true])
  settleFiling(asked, [row])
  expect(isOpen(asked)).toEqual([false, false])
})

test('viewing an application keeps the stored changes whose submission got no response', async () => {
  const asked = { activityId: '57', applicationId: '301' }
  const view = { ...asked, view: 'true' }
  await loseSending(asked)
  keepForm(view, buildForm(detail, filed()))
  // The read-only copy is dropped in either case, the changes only if their outcome is known.
  startAnew(asked)
  expect([...isOpen(asked), storedForm(view)]).toEqual([true, true, undefined])
})

describe('picture uploads', () => {
  // Starts an upload for a picture, the cover and the picture field, in this order, so `arrive[0]`
  // to `arrive[2]` finish them one by one. A work above the size limit is not uploaded and takes
  // no place in `arrive`.
  async function startThree(size = 5_120_000) {
    const arrive: ((url: string) => void)[] = []
    vi.mocked(choosePictures).mockResolvedValue([{ path: 'blob:a', size }])
    vi.mocked(upload).mockImplementation(
      () => new Promise((resolve) => arrive.push((url) => resolve({ code: 200, data: { url, path: url } }))),
    )
    const form = reactive(buildForm(detail))
    const { result: uploads, close } = onPage(() => useUploads(form))
    void Promise.all([uploads.addPicture(), uploads.addCover(), uploads.fillField(form.fieldList[2])])
    await settled()
    return { form, uploads, arrive, close }
  }

  test('only finished uploads are stored, and none that finishes after the page has closed', async () => {
    const { form, arrive, close } = await startThree()
    arrive[0]('/one.png')
    await settled()
    close()
    // The cover finishes after the page is closed and the field never does, so both are stored
    // empty.
    arrive[1]('/cover.png')
    await settled()
    expect(withFinishedUploads(form)).toMatchObject({
      signImgList: [{ img: '/one.png' }],
      coverImg: { img: '' },
      fieldList: [{}, {}, { applicationContent: '' }],
    })
  })

  test('an upload that finishes after its picture was removed changes nothing', async () => {
    const { form, uploads, arrive } = await startThree()
    uploads.removePicture(form.signImgList[0])
    uploads.removeCover()
    arrive.slice(0, 2).forEach((answer) => answer('/late.png'))
    await settled()
    expect([form.signImgList, form.coverImg.img]).toEqual([[], ''])
  })

  test('the size limit applies to works but not to fields, and to photos only after they were shrunk', async () => {
    const { form, arrive } = await startThree(5_120_001)
    // One byte above the limit stops the picture and the cover. The field still uploads and shows
    // the local file meanwhile.
    expect([arrive.length, form.fieldList[2].applicationContent]).toEqual([1, 'blob:a'])
    // 8,000,000 shrinks to 800,000, so all three uploads start although the chosen file was above
    // the limit.
    vi.mocked(shrinkPhoto).mockImplementation(async (file) => ({ ...file, size: file.size / 10 }))
    expect((await startThree(8_000_000)).arrive).toHaveLength(3)
  })
})
