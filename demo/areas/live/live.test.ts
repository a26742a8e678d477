// @vitest-environment node
import { readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { makeWorld } from '../../market'
import { goOnAir, liveOf } from './lives'
import { LIVE, type Stream } from './records'
import { playlist, takeChunk } from './stream'

afterEach(() => void vi.useRealTimers())

// Chunks of 7001 bytes ignore the box borders of the film, so segments have to be joined from
// several chunks. Each chunk is sent twice: both calls succeed, but the second adds nothing.
test('split and repeated chunks make whole segments; a restarted recorder adds a discontinuity', () => {
  const film = readFileSync('demo/clips/fish.live.mp4')
  const stream: Stream = { secret: '', startedAt: 0, segments: [] }
  for (const take of ['a', 'b']) {
    for (let part = 0; part * 7001 < film.length; part++) {
      const chunk = film.subarray(part * 7001, (part + 1) * 7001)
      expect([takeChunk(stream, take, part, chunk), takeChunk(stream, take, part, chunk)]).toEqual([true, true])
    }
  }
  // Part 99 is not the next one of this take, so it is turned away.
  expect(takeChunk(stream, 'b', 99, film)).toBe(false)
  expect(stream.segments.map(({ take, seconds }) => `${take}:${seconds.toFixed(0)}`).join(' ')).toBe(
    '0:2 0:2 0:2 1:2 1:2 1:2',
  )
  // Segment 2 is the last one of the first take. The second take needs its own init segment.
  expect(playlist(stream.segments, true)).toContain('2.m4s\n#EXT-X-DISCONTINUITY\n#EXT-X-MAP:URI="init-1.mp4"')
})

test('a broadcast without new chunks ends by itself, becomes a replay and cannot be started again', () => {
  // Must precede `goOnAir`, which reads the clock and sets the timer.
  vi.useFakeTimers()
  const world = makeWorld()
  const live = liveOf(world, 704)
  goOnAir(world, live)
  // These steps equal `SILENCE_MS` and `RECORDING_MS` in lives.ts and must change with them.
  vi.advanceTimersByTime(30_000)
  expect(live).toMatchObject({ liveState: LIVE.recording, playbackTime: '00:00:30' })
  vi.advanceTimersByTime(10_000)
  expect(live.liveState).toBe(LIVE.replay)
  expect(() => goOnAir(world, live)).toThrow()
  expect(liveOf(world, 709).goodsIds).toHaveLength(120)
})
