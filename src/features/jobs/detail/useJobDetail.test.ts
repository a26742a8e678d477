/*
 * Checks that a failed request for the roles changes the `guide` button but does not sign the
 * member out. The real `useJobDetail` runs on a page with prepared HTTP answers, and its viewer is
 * passed to `footer` and `guideStep`.
 */
import { expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { session } from '@/store/session'
import { footer, guideStep } from './rules'
import { useJobDetail } from './useJobDetail'

/**
 * Vitest moves `vi.mock` above the imports, so the object its factory uses must be hoisted too.
 */
const answers = vi.hoisted(() => ({}) as Record<string, object>)
vi.mock('@/platform/http', async (original) => ({
  ...(await original<object>()),
  async http({ url }: { url: string }) {
    // The last part of the path, without the query, picks the answer; other requests get an empty
    // list.
    const answer = answers[url.split('?')[0].split('/').at(-1)!] ?? { state: 200, data: [] }
    if (answer instanceof Error) throw answer
    return { status: 200, data: answer }
  },
}))

test.each([
  ['demand a new login', { state: 401, msg: '未授权' }, '登录后报名', 'login'],
  ['are refused', { state: 255, msg: '暂无权限' }, '报名', 'gate'],
  ['are refused by a busy backend', { state: 503, msg: '繁忙' }, '加载中…', 'reload'],
  ['get no response', new TransportFailure(''), '加载中…', 'reload'],
])('if the roles of a member %s, the button of a job is right, and the login stays', async (_, roles, text, next) => {
  session.begin({ access_token: 't', refresh_token: 'r', memberId: 8 })
  // Member 8 is not employer 7, so the employer's buttons stay out of the way.
  Object.assign(answers, {
    roles,
    home: { state: 200, data: { memberId: 8 } },
    detail: { state: 200, data: { job: { jobId: '5', employerId: 7, status: 2 } } },
  })
  const { result, close } = onPage(useJobDetail, router.relaunch('/wc/job/detail?jobId=5')!)
  // Gives the chain of mocked requests time to finish.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(footer(result.viewer.value).at(-1)).toEqual(['guide', text, undefined])
  expect(guideStep(result.viewer.value).next).toBe(next)
  expect([session.isSignedIn, result.viewer.value.signedIn]).toEqual([true, true])
  close()
})
