/*
 * Runs `push` against a fake recorder and server under fake timers. The server lists only the
 * parts that reach it, and a test can change its status during the push.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { push } from './push'

/**
 * Unlike a real `MediaRecorder`, it delivers no last chunk on `stop()`.
 */
class Recorder {
  static isTypeSupported = () => true
  state = 'inactive'
  timer?: ReturnType<typeof setInterval>
  ondataavailable?: (event: { data: Blob }) => void
  start(ms: number) {
    this.state = 'recording'
    this.timer = setInterval(() => this.ondataavailable?.({ data: new Blob(['x']) }), ms)
  }
  stop() {
    this.state = 'inactive'
    clearInterval(this.timer)
  }
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Starts a push to a server that responds with this status. 0: no network. */
function pushing(status: number) {
  const server = { status, parts: [] as string[], onFail: vi.fn() }
  vi.stubGlobal('MediaRecorder', Recorder)
  vi.stubGlobal('fetch', async (to: URL) => {
    if (!server.status) throw new TypeError('offline')
    server.parts.push(to.searchParams.get('part')!)
    return { ok: server.status < 300, status: server.status }
  })
  push({} as MediaStream, 'https://example.com/push?secret=s', { onTaken() {}, onFail: server.onFail })
  return server
}

// Parts 0 and 1 arrive before the failure at 2.5 s. In the long case parts 2 to 13 are waiting by
// 14 s, so the chunk at 15 s exceeds the limit of 12: all are dropped and numbering restarts at 0.
test.each([
  ['after a short network failure all chunks arrive', 4000, /^0,1,2,3,4,5,6/],
  ['after a long network failure a new recording starts', 15_000, /^0,1,0,1,2/],
])('%s', async (_, downMs, parts) => {
  const server = pushing(204)
  await vi.advanceTimersByTimeAsync(2500)
  server.status = 0
  await vi.advanceTimersByTimeAsync(downMs)
  server.status = 204
  await vi.advanceTimersByTimeAsync(2000)
  expect(server.parts.join()).toMatch(parts)
  expect(server.onFail).not.toHaveBeenCalled()
})

// 403 fails on the first chunk, at 1 s; without a network the third try fails, at 3 s.
test.each([403, 0])(
  'a push that starts with status %i (0: no network) fails once and stops recording',
  async (status) => {
    const server = pushing(status)
    await vi.advanceTimersByTimeAsync(10_000)
    expect(server.onFail).toHaveBeenCalledOnce()
    expect(vi.getTimerCount()).toBe(0)
  },
)
