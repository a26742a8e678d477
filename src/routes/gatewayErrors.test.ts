/*
 * Checks what the user sees when a call gets a 502 with an HTML page in place of the backend's
 * JSON. One table opens real pages and expects them to offer a retry and stay open, another runs
 * actions of composables and expects a toast, and the last test calls `reportLost()` directly. The
 * two tables share a mocked `http`, which fails when the address contains `broken`, so a test sets
 * that text before the call it wants to lose.
 */
import { createApp } from 'vue'
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { tapOf } from '@/components/deco/links'
import { openWebLink } from '@/components/deco/webLinks'
import { useClassicCategories } from '@/features/catalogue/useClassicCategories'
import { useMarketCalendar } from '@/features/fair/useMarketCalendar'
import { useDecoration } from '@/features/home/useDecoration'
import { usePosters } from '@/features/seller/profile/usePosters'
import { http } from '@/platform/http'
import { PageHost, registerViews, router, usePage, type RoutePath } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { toast } from '@/platform/ui'
import { Refusal, reportLost, type Answer } from '@/utils/request'

// `spy: true` keeps the real exports and makes them observable. `toast()` therefore still works,
// while `http` gets its fake answers in `beforeAll()`.
vi.mock('@/platform/http', { spy: true })
vi.mock('@/platform/ui', { spy: true })

const views = import.meta.glob('./**/*.vue')

/** Part of the path of the calls that get a gateway's error page instead of the backend's response. */
let broken: string

beforeAll(() => {
  const blank = async () => ({ default: () => 'home' })
  // The keys of the glob start with a dot and end in `.vue`, so '/vote/details/index' is looked up
  // as './vote/details/index.vue'.
  registerViews({ '/pages/index/index': blank }, (path) => views[`.${path}.vue`]())
  createApp(PageHost).mount(document.body.appendChild(document.createElement('div')))
  vi.mocked(http).mockImplementation(async ({ url }) => {
    if (url.includes(broken)) return { status: 502, data: '<html>Bad Gateway</html>' }
    return { status: 200, data: { state: 200, data: { fair: { id: 1, fairName: '古市墟' } } } }
  })
})
beforeEach(() => {
  router.relaunch('/pages/index/index')
  vi.mocked(toast).mockClear()
})

test.each<[string, RoutePath, string]>([
  ['an agreement', '/seller_shops/protocol/details', 'agreementDetail'],
  ['a withdrawal', '/seller_account/index/outputDo_detail', 'vendorWithdrawFlow'],
  ['the payment of a job', '/wc/pay/index', 'workcore'],
  ['a vote’s candidate', '/vote/details/index', 'voteActivity/index'],
])('after a gateway’s error page, the user can retry to load %s', async (_, path, call) => {
  broken = call
  router.navigate({ path, query: { id: '1', jobId: '1', activityId: '1', applicationId: '1' } })
  // The page's module is imported on demand, so this waits longer than the default of `waitFor()`.
  await vi.waitFor(() => expect(document.querySelector(`[data-path="${path}"]`)?.textContent).toContain('重试'), 5000)
  // Longer than it takes a page to close after a refusal.
  await new Promise((done) => setTimeout(done, 1200))
  // A page that showed the retry but then closed itself would have changed the path by now.
  expect(router.current.path).toBe(path)
})

test.each<[string, string, () => () => unknown]>([
  [
    'chooses a market day',
    'fair/getDetail',
    () => {
      const { change } = useMarketCalendar(() => {})
      return () => change('2026-05-11', 1)
    },
  ],
  [
    'chooses a category',
    'bottomCategory',
    () => {
      const { changeCate } = useClassicCategories()
      return () => changeCate(1)
    },
  ],
  [
    'opens a link for members',
    'lubotuAuth',
    () => () =>
      openWebLink(tapOf({ url: 'https://a.example/b', login_check: 1, lunbo_check_id: 2 }), { needLogin() {} }),
  ],
  [
    'pulls down the home tab',
    'deco/index',
    () => {
      const { loadData } = useDecoration(usePage())
      return () => loadData({ refresh: true })
    },
  ],
  [
    'creates a poster',
    'sharePosters',
    () => {
      const { panel, create } = usePosters(() => {})
      panel.name = '门口'
      return create
    },
  ],
])('a gateway’s error page is reported to a user who %s', async (_, call, setup) => {
  // No address contains this text, so requests made during the setup succeed.
  broken = 'no call'
  const { result: act, close } = onPage(setup)
  onTestFinished(close)
  // Lets the setup's requests settle before `broken` changes. Otherwise one of them could fail and
  // show the toast, and the test would pass without the action.
  await new Promise((done) => setTimeout(done))
  broken = call
  await act()
  await vi.waitFor(() => expect(toast).toHaveBeenLastCalledWith('网络不给力，请稍后再试', expect.anything()))
})

test('reportLost() reports a gateway’s error page, but neither a refusal nor a success without data', () => {
  // The gateway's answer is plain text without a `state`, which is why it needs the cast to
  // `Answer` below.
  const answers = ['<html>Bad Gateway</html>', { state: 255, msg: '已下架' }, { state: 200, data: null }]
  const isTold = answers.map((answer) => {
    // Cleared for each answer, so that the count below belongs to this answer alone.
    vi.mocked(toast).mockClear()
    reportLost(new Refusal(answer as Answer))
    return vi.mocked(toast).mock.calls.length > 0
  })
  expect(isTold).toEqual([true, false, false])
})
