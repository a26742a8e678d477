/*
 * Plays whole draws on a page with fake timers, a mocked backend and a mocked motion sensor.
 * `open` starts a cycle and waits for its first data; a test then draws by `sendDraw` and
 * `complete`, by shaking, by a paid draw or by tapping the real component. The tests watch two
 * things above all: when the board becomes free again, and that the points and draws left are
 * counted once per draw. By default the member has 100 points and 3 draws, a draw costs 20 and
 * wins 10.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import type { LotDetail } from '@/api/promotion/front/draw'
import { TransportFailure } from '@/platform/http'
import type { MotionSample } from '@/platform/motion'
import { router } from '@/platform/page'
import { providePage } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { question, shownToast } from '@/platform/ui'
import { LoginExpired } from '@/utils/request'
import GridBoard from './boards/GridBoard.vue'
import DrawBody from './DrawBody.vue'
import { KINDS } from './kinds'
import { useDrawCycle } from './useDrawCycle'
import { usePaidDraw } from './usePaidDraw'
import { useShake } from './useShake'

/**
 * The `vi.mock` factories run before the other code of this module, so what they use must be
 * hoisted too.
 */
const backend = vi.hoisted(() => ({ drawIntegral: vi.fn(), drawWinList: vi.fn(), drawDoDraw: vi.fn() }))
/**
 * Holds the current listeners, so its size tells whether shaking is being watched.
 */
const sensor = vi.hoisted(() => new Set<(sample: MotionSample) => void>())
vi.mock('@/api/promotion/front/draw', () => backend)
vi.mock('@/platform/motion', () => ({
  motion: { vibrateLong() {}, listen: (hear: () => void) => (sensor.add(hear), () => sensor.delete(hear)) },
}))

const WIN = { isPrize: 1, prizeType: 1, description: '10' }
const ok = (data: unknown) => ({ state: 200, data })
/**
 * Also lets pending promises settle, so `after(0)` is enough to wait for a mocked response.
 */
const after = (ms: number) => vi.advanceTimersByTimeAsync(ms)
/**
 * Replaced whenever a test opens a page, so that `afterEach` closes the right one.
 */
let close = () => {}

const lotDetail = { drawId: 1, integralUse: 20, startTime: '2000-01-01', endTime: '2999-01-01' } as LotDetail

async function open({ shakes = false } = {}) {
  const opened = onPage(() => {
    const cycle = useDrawCycle(lotDetail)
    if (shakes) useShake(cycle)
    return cycle
  }, router.relaunch('/standard/lottery/detail')!)
  // Kept before the first wait, so the page is closed even if a later step of the test fails.
  close = opened.close
  await after(0)
  return { cycle: opened.result, page: opened.page }
}

async function shake() {
  // Two samples 400 ms apart that differ by 50 are a shake for `shakeTest`: 50 × 100,000 is more
  // than 3500 × 400.
  for (const x of [0, 50]) {
    await after(400)
    sensor.forEach((hear) => hear({ x, y: 0, z: 0 }))
  }
}

beforeEach(() => {
  vi.useFakeTimers()
  backend.drawIntegral.mockResolvedValue(ok({ integral: 100, remainNum: 3 }))
  backend.drawWinList.mockResolvedValue(ok([{ winId: 1 }, { winId: 2 }]))
  // Tests count the calls of `drawDoDraw` and queue single answers for it, so it is reset first.
  backend.drawDoDraw.mockReset().mockResolvedValue(ok(WIN))
})
afterEach(() => {
  close()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('a board stays busy until the popup with its result is closed; closing the rules does not free it', async () => {
  const { cycle } = await open()
  const result = await cycle.sendDraw()
  // The board is still moving towards its result here, so closing a popup must neither free it nor
  // change the points.
  cycle.revive()
  expect([cycle.mayDraw(), cycle.myInt.integral]).toEqual([false, 100])
  cycle.complete(result!)
  // The result is complete, but its popup opens only later, so this closing must not free the
  // board either.
  cycle.revive()
  expect(cycle.mayDraw()).toBe(false)
  await after(500)
  expect(cycle.isOpen).toBe(true)
  cycle.revive()
  expect(cycle.mayDraw()).toBe(true)
})

test('a result changes the counts at once, but not again if the loaded counts already include it', async () => {
  const { cycle, page } = await open()
  const result = await cycle.sendDraw()
  backend.drawIntegral.mockResolvedValue(ok({ integral: 90, remainNum: 2 }))
  cycle.complete(result!)
  // Checked without waiting, so these numbers come from the result itself: 100 - 20 + 10 points
  // and 3 - 1 draws.
  expect(cycle.myInt).toEqual({ integral: 90, remainNum: 2 })
  cycle.revive()

  const next = await cycle.sendDraw()
  // The backend has already counted the second draw: 90 - 20 + 10 = 80. The page loads this while
  // the board is still moving, and applying the result again would wrongly show 70 points.
  backend.drawIntegral.mockResolvedValue(ok({ integral: 80, remainNum: 1 }))
  page.invalidate()
  await after(5000)
  cycle.complete(next!)
  await after(0)
  expect(cycle.myInt).toEqual({ integral: 80, remainNum: 1 })
})

test('after a lost response, the counts reload, and shaking draws again only after the message is closed', async () => {
  const { cycle } = await open({ shakes: true })
  // The backend may have made the draw although no response came. The loaded counts show that it
  // did, as 20 points and one draw are gone.
  backend.drawDoDraw.mockRejectedValue(new TransportFailure(''))
  backend.drawIntegral.mockResolvedValue(ok({ integral: 80, remainNum: 2 }))
  await shake()
  await after(2000)
  // The message is still open, so this shake must not send a second draw.
  await shake()
  await after(2000)
  expect([backend.drawDoDraw.mock.calls.length, cycle.myInt.integral, cycle.mayDraw()]).toEqual([1, 80, false])
  question.value!.answer(true)
  await after(0)
  expect(cycle.mayDraw()).toBe(true)
})

test('if the draw after a payment got no response, the member is asked before paying again', async () => {
  const toCashier = vi.spyOn(router, 'navigate').mockReturnValue(null)
  // The loaded counts carry a payment number, so the first draw below is one that has been paid
  // for.
  backend.drawIntegral.mockResolvedValue(ok({ integral: 100, remainNum: 3, paySn: 'P1' }))
  const { cycle, page } = await open()
  const { result: draw } = onPage(() => usePaidDraw(cycle), page)
  // The first draw gets no response, and the later ones are told that a payment is needed.
  backend.drawDoDraw.mockRejectedValueOnce(new TransportFailure('')).mockResolvedValue({ state: 588, msg: '请先支付' })
  backend.drawIntegral.mockResolvedValue(ok({ integral: 100, remainNum: 2, paySn: '' }))
  // The first answer only closes the message about the lost response. The second declines to pay
  // again and the third agrees, so the cashier opens once, after the last answer.
  for (const agrees of [true, false, true]) {
    await draw()
    await after(0)
    expect(toCashier).not.toHaveBeenCalled()
    question.value!.answer(agrees)
    await after(0)
  }
  expect(toCashier).toHaveBeenCalledOnce()
})

test('a page that was left open overnight offers the new day’s draws', async () => {
  backend.drawIntegral.mockResolvedValue(ok({ integral: 100, remainNum: 0 }))
  const { cycle, page } = await open()
  page.fire('show')
  expect(cycle.mayDraw()).toBe(false)
  backend.drawIntegral.mockResolvedValue(ok({ integral: 100, remainNum: 1 }))
  // Showing the page again must load the counts, or the board would keep the 0 draws of the day
  // before.
  page.fire('show')
  await after(0)
  expect(cycle.mayDraw()).toBe(true)
})

test('a payment is noticed even if the member switches apps on the way back from it', async () => {
  const { cycle, page } = await open()
  page.fire('show')
  // Collects the resolvers, so that the test decides when each request for the counts is answered.
  const answers: ((answer: unknown) => void)[] = []
  backend.drawIntegral.mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const known = cycle.reloadCounts().then((came) => came && cycle.myInt.paySn)
  // Starts a second request while the first one is still running.
  page.fire('show')
  answers[0](ok({ paySn: 'P1' }))
  await after(0)
  answers[1](ok({ paySn: 'P1' }))
  // The caller that waited for the first request must still learn the payment number, though a
  // newer request has overtaken it.
  expect(await known).toBe('P1')
})

test('new winners are appended to the list', async () => {
  const { cycle } = await open()
  // Winner 2 is known already and must not appear twice, while 3 goes to the end although the
  // backend lists it first.
  backend.drawWinList.mockResolvedValue(ok([{ winId: 3 }, { winId: 2 }]))
  await after(12_000)
  expect(cycle.lotList.map(({ winId }) => winId)).toEqual([1, 2, 3])
})

test('a shake draws once and adds won points once on closing; behind another page, shaking does nothing', async () => {
  const { cycle, page } = await open({ shakes: true })
  await shake()
  // The draw is still running, so this closing does not free the board and the next shake must be
  // ignored.
  cycle.revive()
  await shake()
  await after(2000)
  // The cost is already taken, 100 - 20 = 80, but the won 10 points wait until the popup is
  // closed.
  expect([backend.drawDoDraw.mock.calls.length, cycle.myInt.integral]).toEqual([1, 80])
  cycle.revive()
  // Closing twice must not add the points twice.
  cycle.revive()
  expect(cycle.myInt.integral).toBe(90)
  page.fire('hide')
  expect(sensor.size).toBe(0)
  page.fire('show')
  expect(sensor.size).toBe(1)
})

test('shaking works as soon as the counts have loaded after a failure, and again after an expired login', async () => {
  backend.drawIntegral.mockRejectedValueOnce(new TransportFailure(''))
  const { cycle } = await open({ shakes: true })
  // The counts failed to load, so nothing listens to the sensor yet.
  expect(sensor.size).toBe(0)
  await after(3000)
  backend.drawDoDraw.mockRejectedValueOnce(new LoginExpired())
  await shake()
  await after(2000)
  // An expired login leaves the board free at once, with no popup to close first.
  expect([backend.drawDoDraw.mock.calls.length, cycle.stage]).toEqual([1, 'free'])
})

test('after a refused shake, the next draw is possible only once a popup, such as the rules, is closed', async () => {
  const { cycle } = await open({ shakes: true })
  // A refusal, unlike a lost response, is an answer from the backend.
  backend.drawDoDraw.mockResolvedValue({ state: 255, msg: '活动已结束' })
  await shake()
  await after(2000)
  expect(cycle.mayDraw()).toBe(false)
  // Stands for closing any popup. Until then, continued shaking would send one refused draw after
  // another.
  cycle.revive()
  expect(cycle.mayDraw()).toBe(true)
})

test('the member’s prizes can be opened after a win that is not on the board, but not during a draw', async () => {
  // Mounts the real component instead of calling the cycle, because the test is about its buttons.
  const page = router.relaunch('/standard/lottery/detail')!
  const place = document.createElement('div')
  // The imported board replaces the lazily loaded one, so it is there from the first render.
  const body = () => h(DrawBody, { lotDetail, kind: { ...KINDS[1]!, board: GridBoard } })
  const app = createApp({ setup: () => (providePage(page), body) })
  app.mount(place)
  close = () => app.unmount()
  await after(0)
  const tap = (name: string) =>
    [...place.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name))!.click()
  tap('立即抽奖')
  // Tapped without waiting, so the draw is still running: a toast appears and the page stays.
  tap('我的中奖记录')
  expect([shownToast.value?.text, router.current.path]).toEqual(['正在抽奖中，请抽奖完成后操作', page.path])
  await after(0)
  // `WIN` has no `prizeId` and `lotDetail` lists no prizes, so the result has no place on the
  // board. The draw must still end, or the list of prizes would stay locked.
  expect(shownToast.value?.text).toBe('奖项发生变化')
  tap('我的中奖记录')
  expect(router.current.path).toBe('/standard/lottery/lotRec')
})
