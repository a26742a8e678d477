/*
 * Drives the slider puzzle with finger positions and checks what is sent to the backend for
 * judgement. The stubbed `fetch` numbers the puzzles p1, p2 and so on, records the body of a check
 * request in `checked`, and accepts or refuses it by `passes`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Track } from '@/api/captcha/common'
import { usePuzzle } from './usePuzzle'

const solved = vi.fn()
let checked: { id: string; data: Track }[]
let passes: boolean

beforeEach(() => {
  // With only `Date` faked, the clock stands still and recorded times can be compared exactly,
  // while real timers keep running.
  vi.useFakeTimers({ now: 1_800_000_000_500, toFake: ['Date'] })
  solved.mockReset()
  checked = []
  passes = true
  let id = 0
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    if (url.includes('getDrag'))
      return answer({ id: `p${++id}`, captcha: { backgroundImageWidth: 600, backgroundImageHeight: 360 } })
    checked.push(JSON.parse(String(body)))
    return answer({ id: 'fields' }, passes ? 200 : 255)
  })
})

const answer = (data: unknown, state = 200) => new Response(JSON.stringify({ state, data }))
const at = (pageX: number, pageY = 0) => ({ pageX, pageY })

test('the recorded movement is relative to its start and ends at the edge of the picture', async () => {
  const puzzle = usePuzzle(() => 200, solved)
  await puzzle.load()
  // No drag has started yet, so this movement must leave no point in the track.
  puzzle.move(at(50))
  puzzle.down(at(100, 100))
  // 90 lies left of the start at 100, so x is held at 0, while y becomes 80 - 100 = -20.
  puzzle.move(at(90, 80))
  // The finger is 300 right of its start, but `room` allows 200, so x ends there.
  puzzle.move(at(400, 130))
  await puzzle.up()
  const t = 1_800_000_000_500
  expect(checked).toEqual([
    {
      id: 'p1',
      data: {
        bgImageWidth: 600,
        bgImageHeight: 360,
        startTime: '2027-01-15T08:00:00.500Z',
        stopTime: '2027-01-15T08:00:00.500Z',
        trackList: [
          { type: 'DOWN', t: t / 1000, x: 0, y: 0 },
          { type: 'MOVE', t, x: 0, y: -20 },
          { type: 'MOVE', t, x: 200, y: 30 },
          { type: 'UP', t, x: 200, y: 0 },
        ],
      },
    },
  ])
  expect(solved).toHaveBeenCalledExactlyOnceWith({ id: 'fields' })
})

test('the backend also checks a tap without a movement, and its refusal loads another puzzle', async () => {
  passes = false
  const puzzle = usePuzzle(() => 200, solved)
  await puzzle.load()
  puzzle.down(at(0))
  await puzzle.up()
  expect(checked[0].data.trackList).toHaveLength(2)
  // The refusal starts the reload without waiting for it, so the new puzzle may come after `up`
  // has resolved.
  await vi.waitFor(() => expect(puzzle.state.value).toBe('ready'))
  expect(puzzle.puzzle.value?.id).toBe('p2')
  expect(solved).not.toHaveBeenCalled()
})

test('a response that arrives after the puzzle was closed is ignored', async () => {
  const puzzle = usePuzzle(() => 200, solved)
  await puzzle.load()
  puzzle.down(at(0))
  // Not awaited yet, so that `leave` cancels the check while it is still running.
  const late = puzzle.up()
  puzzle.leave()
  await late
  expect(solved).not.toHaveBeenCalled()
})
