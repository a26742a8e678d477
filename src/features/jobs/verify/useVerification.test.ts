/*
 * Tests `provideVerification` against a simulated backend, mostly without a visible form.
 * `backend` holds the record and the lists that the mocked requests return, and a test changes
 * them to imitate what happens on the server. The tests cover what wins when typed text,
 * recognised card data and a newer record meet. `backend` is not reset between tests, so one that
 * depends on a certain record has to set it itself.
 */
import { expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { ocrImgInfo } from '@/api/oss/ocr'
import { TransportFailure } from '@/platform/http'
import { formText, router } from '@/platform/page'
import { Page, providePage } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import JobPicker from './JobPicker.vue'
import { provideVerification } from './useVerification'

/**
 * `vi.mock` is moved above the imports, so the object that its factories use has to be hoisted as
 * well.
 */
const backend = vi.hoisted(() => ({ record: {}, lists: {} }))
vi.mock('@/api/workcore/wc', () => {
  const call = async () => ({ state: 200, data: {} })
  // Reads `backend.record` at each call, so a test can replace the record between two loads.
  const verifyDetail = async () => ({ state: 200, data: backend.record })
  const dictionaries = async () => ({ state: 200, data: backend.lists })
  return { dictionaries, verifyDetail, verifySave: call, verifySubmit: call, verifyWithdraw: call }
})
vi.mock('@/api/oss/ocr', () => ({ ocrImgInfo: vi.fn() }))

test('a recognised ID card fills in the form, except for fields typed meanwhile', async () => {
  // Takes over the promise's `resolve`, which lets the test decide when the recognition answers.
  let read = (_: object) => {}
  vi.mocked(ocrImgInfo).mockReturnValue(new Promise((resolve) => (read = resolve as never)))
  const { detail, form, takeMaterial } = onPage(() => provideVerification(1)).result
  // Typing starts after the record has loaded, because loading it fills the form, too.
  await vi.waitFor(() => expect(detail.data).toBeDefined())
  // Typed before the upload, so the recognised number may replace it.
  form.idCardNo = '1'
  takeMaterial('idCardFront', { url: 'https://a.test/1.png', path: '1.png' })
  // Typed after the upload while the recognition is running, so it has to survive.
  form.realName = '叶春岚'
  read({ state: 200, data: { name: '叶春兰', idNumber: '332528198806150028' } })
  await vi.waitFor(() => expect(shownToast.value).toMatchObject({ text: '已识别并自动填入' }))
  // The gender comes from the number: its second to last digit is 2, and an even digit gives '2'.
  expect(form).toMatchObject({ realName: '叶春岚', idCardNo: '332528198806150028', gender: '2' })
})

test('a retried card recognition keeps the name that was typed after the failure', async () => {
  // Only the first recognition fails. The retry gets the answer set further down.
  vi.mocked(ocrImgInfo).mockRejectedValueOnce(new TransportFailure('request:fail'))
  const { page, result } = onPage(() => provideVerification(1))
  const { detail, form, takeMaterial } = result
  await vi.waitFor(() => expect(detail.data).toBeDefined())
  takeMaterial('idCardFront', { url: 'https://a.test/1.png', path: '1.png' })
  await vi.waitFor(() => expect(shownToast.value).toMatchObject({ text: '身份证识别失败，请手动填写' }))
  form.realName = '叶春岚'
  const read = { name: '叶春兰', idNumber: '332528198806150028' }
  // Sends the card as JSON text this time, which `withCard` has to parse before it can search it.
  vi.mocked(ocrImgInfo).mockResolvedValueOnce({ state: 200, data: JSON.stringify(read) })
  // Repeats the recognition without another `takeMaterial`, so the state of the form at the upload
  // still decides which fields count as edited.
  page.retry()
  await vi.waitFor(() => expect(form.idCardNo).toBe('332528198806150028'))
  expect(form.realName).toBe('叶春岚')
})

test('once a verification was submitted elsewhere, its record replaces the form, also after a reload', async () => {
  // Opens the page anew with the given record. `form` stands for edits that the page had kept
  // before a reload.
  const open = async (record: object, form?: object) => {
    backend.record = record
    const page = Object.assign(router.relaunch('/pages/search/search')!, { form })
    const { result } = onPage(() => provideVerification(1), page)
    await vi.waitFor(() => expect(result.detail.data).toBeDefined())
    return { page, ...result }
  }
  const { page, form, detail } = await open({ status: 0 })
  form.realName = '叶春兰'
  // The status changes from 0 to 1, as if the form had been submitted on another device.
  backend.record = { status: 1, address: '古市镇' }
  await detail.reload()
  await vi.waitFor(() => expect(form).toMatchObject({ realName: '', address: '古市镇' }))
  // Passes the kept edits through JSON, as a reload would. The discarded name must not come back
  // over the new record.
  const after = await open({ status: 3, address: '象溪镇' }, JSON.parse(formText(page.form)))
  expect(after.form.address).toBe('象溪镇')
})

test('a verification result that arrives in the background is shown when the user returns to the page', async () => {
  backend.record = { status: 1 }
  const { page, result } = onPage(() => provideVerification(1))
  await vi.waitFor(() => expect(result.detail.data).toBeDefined())
  backend.record = { status: 2 }
  // The load has `onShow`, so showing the page again asks for the record.
  page.fire('show')
  page.fire('show')
  await vi.waitFor(() => expect(result.detail.data).toEqual({ status: 2 }))
})

test('a chosen trade (工种) that is no longer offered is removed once the trades have loaded', async () => {
  // `TEA` is in the lists below and `GONE` is not.
  backend.record = { status: 0, jobCodes: 'GONE,TEA' }
  backend.lists = { categories: [{ code: 'FARM', name: '农活', jobs: [{ code: 'TEA', name: '采茶' }] }] }
  // Assigned in the setup of `Picking`, which runs during `mount`, before the first use below.
  let own!: ReturnType<typeof provideVerification>
  const page = new Page('/wc/verify/index', {})
  // `JobPicker` has to be a child of the component that provides the verification, because
  // `inject` looks at ancestors. It is rendered once the record is there.
  const Picking = defineComponent(() => ((own = provideVerification(1)), () => own.detail.data && h(JobPicker)))
  // The page is provided one level further up for the same reason: `Picking` itself needs it.
  const setup = () => (providePage(page), () => h(Picking))
  createApp({ setup }).mount(document.createElement('div'))
  await vi.waitFor(() => expect(own.form.jobs).toEqual(['TEA']))
})
