/*
 * Runs `containerLogin` against a stubbed `JSBridge`, whose answers the tests control. The first
 * test counts the login requests after two taps and relies on the last tap being shared between
 * calls. The second moves fake timers across the 10-second limit of the indicator.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { containerLogin } from './containerLogin'

test('a double tap in the partner’s app sends one login', async () => {
  const answer = ({ success }: { success(answer: object): void }) => void setTimeout(() => success({ code: 'c' }))
  vi.stubGlobal('JSBridge', {
    ready() {},
    setLocalGlobalData() {},
    getLoginCode: answer,
    getUserInfoCode: answer,
  })
  const sent: string[] = []
  vi.stubGlobal('fetch', async (url: string) => {
    sent.push(url)
    return Response.json({
      state: 200,
      code: 200,
      data: { openid: 'o', access_token: 'a', refresh_token: 'r', memberId: 7 },
    })
  })
  const { page } = onPage(() => {})
  // Both taps receive a code, but the first is no longer the last one by then, so it rejects with
  // `Cancelled` before its first request. `allSettled` accepts that rejection.
  await Promise.allSettled([containerLogin(page), containerLogin(page)])
  expect(sent.filter((url) => url.includes('huiMinLogin/login'))).toHaveLength(1)
})

test('an indicator is visible until the login code arrives, but for 10 seconds at most', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let answer = (_: object) => {}
  const getLoginCode = ({ success }: { success(answer: object): void }) => void (answer = success)
  vi.stubGlobal('JSBridge', { ready() {}, getLoginCode })
  const { page } = onPage(() => {})
  const login = containerLogin(page)
  await vi.advanceTimersByTimeAsync(9999)
  expect(page.waits).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(page.waits).toHaveLength(0)
  answer({})
  await expect(login).rejects.toThrow('获取登录信息失败')

  // `containerLogin` calls `getLoginCode` before its first await, so `answer` already belongs to
  // this second login on the next line.
  const next = expect(containerLogin(page)).rejects.toThrow('获取登录信息失败')
  answer({})
  await next
  expect(page.waits).toHaveLength(0)
})
