import { expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { question } from '@/platform/ui'
import { session } from '@/store'
import { ccbLogin, payCcb } from './bank'

const data = { sellerCode: 'S', payData: 'signed', paySn: '7' }
const http = vi.hoisted(() => vi.fn())
vi.mock('@/platform/http', async (original) => ({ ...(await original<object>()), http }))
http.mockImplementation(async () => ({ status: 200, data: { state: 200, data } }))

test.each([true, false])("the bank's payment opens only if the user stays on the page (stays: %s)", async (stays) => {
  const directpay = vi.fn()
  Object.assign(window, { CCBBridge: { requestNative: vi.fn() }, mbspay: { directpay } })
  router.relaunch('/expackage/order/list')
  const paying = payCcb({ paySn: '7' })
  if (!stays) router.navigate('/expackage/order/detail')
  await paying
  expect(directpay.mock.calls).toEqual(stays ? [['signed']] : [])
})

const lost = () => Promise.reject(new TransportFailure('lost'))
const errorPage = async () => ({ status: 502, data: '<h1>Bad Gateway</h1>' })
const usedUp = async () => ({ status: 200, data: { state: 255, code: 255, msg: '授权码已使用' } })
test.each([
  ['a response is lost and the retry finds the code used up', [lost, usedUp]],
  ["a gateway's error page comes and the retry finds the code used up", [errorPage, usedUp]],
  ["only a gateway's error pages come", [errorPage, errorPage, errorPage]],
])("the shop stays open if, during the bank's login, %s", async (_, responses) => {
  vi.useFakeTimers()
  for (const response of responses) http.mockImplementationOnce(response)
  const login = expect(ccbLogin()).rejects.toThrow()
  await vi.runAllTimersAsync()
  await login
  expect(question.value).toBeNull()
})

test("if the user signs in otherwise before the retry of the bank's login, that login stays", async () => {
  vi.useFakeTimers()
  http.mockRejectedValueOnce(new TransportFailure('lost'))
  const login = expect(ccbLogin()).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(1000)
  session.begin({ access_token: 'other', refresh_token: 'other', memberId: 7 })
  http.mockResolvedValueOnce({
    status: 200,
    data: { code: 200, data: { access_token: 'bank', refresh_token: 'bank' } },
  })
  await vi.runAllTimersAsync()
  await login
  expect(session.token).toBe('other')
})
