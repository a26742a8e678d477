/*
 * Tests how the matchmaking zone handles responses, stored records, request ids and the formatting
 * of values. `http` is a mock, so the tests that send requests first set one answer and then run
 * the real API functions, request helpers and router on it. Storage and router are reset before
 * each test, which starts on the message page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { consentWithdraw, inheritPreview, myTodo, privacy, workbench } from '@/api/zozorazor/ly'
import { http } from '@/platform/http'
import { router } from '@/platform/page'
import { clearMemberStorage, storage } from '@/platform/storage'
import { shownToast } from '@/platform/ui'
import { accepted } from '@/utils/request'
import { failsWith, genRequestId } from './client'
import { stored } from './stored'
import { fmtDate, fmtMoney } from './texts'

// Vitest moves this call above the imports, so the API modules already get the mock. The module's
// other exports stay real.
vi.mock(import('@/platform/http'), async (original) => ({ ...(await original()), http: vi.fn() }))

const answers = (data: object) => vi.mocked(http).mockResolvedValue({ status: 200, data })

beforeEach(() => {
  vi.useFakeTimers()
  storage.clear()
  router.relaunch('/ly/message/index?from=1')
})
afterEach(() => {
  // Must run while the fake timers are still in place, so that nothing scheduled in one test is
  // left over for the next.
  vi.runAllTimers()
  vi.useRealTimers()
})

test.each([{ code: 200208 }, { state: 200208 }, { state: 266, msg: '尚未注册vu账号' }])(
  'several responses %o open the account page only once, without an error message',
  async (answer) => {
    answers(answer)
    const moves = vi.fn()
    const end = router.afterMove(moves)
    // The three calls run together, so each of them meets the refusal, yet only one may move the
    // router.
    await Promise.all(
      [workbench(), myTodo(), privacy()].map((call) => accepted<unknown>(call).catch(failsWith('失败'))),
    )
    end()
    expect(moves).toHaveBeenCalledOnce()
    // A single entry means that the account page replaced the message page instead of lying above
    // it. The way back is therefore kept in storage, with its query.
    expect(router.pages.map(({ path }) => path)).toEqual(['/ly/inherit/confirm'])
    expect(storage.get('ly_return_after_activate')).toBe('/ly/message/index?from=1')
    expect(shownToast.value).toBeNull()
  },
)

test('no account page opens after a quiet request, or after the member has gone back to the mall', async () => {
  answers({ code: 200208 })
  expect(await inheritPreview()).toEqual({ code: 200208 })
  expect(router.current.path).toBe('/ly/message/index')
  // The request starts on a matchmaking page but its answer is handled on the cart page, so the
  // redirect has to depend on where the member is by then.
  const late = workbench()
  router.relaunch('/pages/cart/cart')
  await late
  expect(router.current.path).toBe('/pages/cart/cart')
})

// A `state` of 255 refuses even beside a `code` of 200. In the last row, `code` 200 alone is no
// success either, and without a text from the backend the caller's own is shown.
test.each([
  [{ state: 255, code: 200, msg: '不行' }, '不行'],
  [{ state: 255, message: '也不行' }, '也不行'],
  [{ code: 200 }, '保存失败'],
])('the refusal %o shows "%s"', async (answer, text) => {
  answers(answer)
  await accepted(privacy()).catch(failsWith('保存失败', '网络异常'))
  expect(shownToast.value?.text).toBe(text)
})

test('withdrawing a consent sends its fields in the URL, not in the body', async () => {
  answers({ state: 200 })
  await consentWithdraw({ consentType: 4 })
  const [{ url, data }] = vi.mocked(http).mock.lastCall!
  // The `agreementCode` that was not passed still appears, as an empty parameter.
  expect([url.split('?')[1], data]).toEqual(['consentType=4&agreementCode=', {}])
})

test('a logout removes stored records, malformed ones are ignored, and a request id stays for its member', () => {
  storage.set('userInfo', { memberId: 7 })
  stored.user.set({ mobile: '13800138000' })
  const id = genRequestId('memberPay', 'MO1', 1)
  // The time has 13 digits and the random number at least one, which gives the minimum of 14.
  expect(id).toMatch(/^LYMEMBERPAY\d{14,}$/)
  clearMemberStorage()
  // The same member comes back: the stored user is gone, but the same scope and order still yield
  // the old request id.
  storage.set('userInfo', { memberId: 7 })
  // The value is an array, but its only row is not a record, so the whole list counts as missing.
  storage.set('ly_blacklist', [null])
  expect([stored.user.get(), stored.blacklist.get(), genRequestId('memberPay', 'MO1', 1)]).toEqual([
    undefined,
    undefined,
    id,
  ])
})

test('formats amounts and dates, with "-" for missing ones', () => {
  // Zero is a real amount but not a date: `fmtMoney` prints it, while `fmtDate` below gives "-"
  // and returns unreadable text unchanged.
  expect([0, '', '88', null].map((value) => fmtMoney(value))).toEqual(['¥0.00', '-', '¥88.00', '-'])
  expect(['2024-03-05 08:07:09', 0, '改天'].map((value) => fmtDate(value))).toEqual(['2024-03-05 08:07', '-', '改天'])
  expect(fmtDate('2024-03-05 08:07:09', 'YYYY-MM-DD')).toBe('2024-03-05')
})
