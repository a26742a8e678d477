import { beforeEach, expect, test, vi } from 'vitest'
import * as wc from '@/api/workcore/wc'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question } from '@/platform/ui'
import { session } from '@/store'
import { usePublishing } from './usePublishing'

vi.mock(import('@/api/workcore/wc'), async (original) => {
  const answer = vi.fn(async () => ({ state: 200, data: {} }))
  return Object.fromEntries(Object.keys(await original()).map((name) => [name, answer])) as never
})

const draft = { jobId: '7', jobName: '采茶', address: '茶园' }
const answerOf = (answer: object) => vi.mocked(wc.jobDetail).mockResolvedValue(answer as never)

async function openPage(goesOn: boolean) {
  const { writing } = onPage(usePublishing, router.relaunch('/wc/publish/index')!).result
  expect(question.value).toMatchObject({ confirmText: '继续草稿', cancelText: '新的招工单' })
  question.value?.answer(goesOn)
  await new Promise((done) => setTimeout(done))
  return writing.form
}

const tokens = { access_token: 'a', refresh_token: 'r', memberId: 7 }
beforeEach(() => {
  session.begin(tokens)
  storage.set('wc_job_draft', draft)
})

test('once the login has ended nobody reads the draft, and it waits for its member', async () => {
  session.expire()
  question.value = null
  onPage(usePublishing, router.relaunch('/wc/publish/index')!)
  expect([question.value, router.current.settings.login]).toEqual([null, true])
  session.begin(tokens)
  expect(storage.get('wc_job_draft')).toEqual(draft)
})

test('a new job leaves the draft, and its id, alone', async () => {
  expect(await openPage(false)).toMatchObject({ jobId: '', address: '' })
  expect(storage.get('wc_job_draft')).toEqual(draft)
})

test.each([
  ['keeps its id', { state: 200, data: { job: { jobId: '7', status: 0 } } }, '7'],
  ['that the backend has no more loses its id', { state: 210104 }, ''],
])('a draft %s', async (_, answer, jobId) => {
  answerOf(answer)
  expect(await openPage(true)).toMatchObject({ ...draft, jobId })
})

test('a draft that was published without an answer leads to its payment', async () => {
  answerOf({ state: 200, data: { job: { jobId: '7', jobNo: 'ZG7', status: 1 } } })
  await openPage(true)
  expect(question.value).toMatchObject({ title: '待支付', content: expect.stringContaining('ZG7') })
  question.value?.answer(true)
  await vi.waitFor(() => expect(router.current).toMatchObject({ path: '/wc/pay/index', query: { jobId: '7' } }))
  expect(storage.get('wc_job_draft')).toBeFalsy()
})
