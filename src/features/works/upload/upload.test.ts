/*
 * Checks the upload's calculations directly and its flow through `useLargeUpload`. For the flow,
 * `transfer` and `handBack` are replaced, so no network or surrounding app is needed and each test
 * decides how a transfer ends. Fake timers skip the waits between retries.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { handBack } from './handBack'
import { canResume, fileIdOf, formatDuration, formatFileSize, regionOf } from './rules'
import { transfer } from './transfer'
import { useLargeUpload } from './useLargeUpload'

vi.mock('./handBack')
vi.mock('./transfer')

/**
 * A plain object with the three fields that make up a file's id. It can claim 2 GiB without using
 * the memory.
 */
const fileOf = (size: number) => ({ name: 'a.mp4', size, lastModified: 1 }) as File

beforeEach(() => {
  vi.useFakeTimers()
  vi.resetAllMocks()
})
afterEach(() => void vi.useRealTimers())

test('file sizes and durations get readable units, and a storage region is accepted in several forms', () => {
  expect([0, 1536, 2 ** 31 + 1].map(formatFileSize)).toEqual(['0 B', '1.5 KB', '2 GB'])
  expect([NaN, 9.9, 3605.4].map(formatDuration)).toEqual(['未知', '9秒', '1小时0分钟5秒'])
  for (const given of ['east', 'oss-east', 'oss-east.store.example', undefined])
    expect(regionOf(given, { ossRegion: 'east', ossDomain: 'store.example' })).toBe('oss-east')
})

// With 2-byte parts, part 3 holds the single last byte. The last row fails because another size
// gives another file id.
test.each([
  [[], 5, false],
  [[1, 3], 5, true],
  [[1, 2, 3], 5, false],
  [[1], 6, false],
])('with the parts %j of a 5-byte file uploaded, a file of %i bytes resumes the upload: %s', (parts, size, resumes) => {
  const doneParts = parts.map((number) => ({ number, etag: '' }))
  const checkpoint = { name: '', uploadId: '', partSize: 2, fileSize: 5, doneParts, fileId: fileIdOf(fileOf(5)) }
  expect(canResume(checkpoint, fileOf(size))).toBe(resumes)
})

test('a file of exactly 2 GiB is accepted, and each start of the upload retries three times', async () => {
  vi.stubGlobal('alert', vi.fn())
  vi.mocked(transfer).mockRejectedValue(new Error())
  const { state, handleFileSelect, startUpload } = useLargeUpload()
  // One byte over the limit brings up the alert and leaves the state untouched.
  handleFileSelect(fileOf(2 ** 31 + 1))
  expect(state.step).toBe('empty')
  handleFileSelect(fileOf(2 ** 31))
  // A start makes one attempt and three retries. The second start counts its retries from 0 again,
  // so the total goes from 4 to 8.
  for (const attempts of [4, 8]) {
    startUpload()
    await vi.runAllTimersAsync()
    expect([state.step, vi.mocked(transfer).mock.calls.length]).toEqual(['failed', attempts])
  }
})

test('an upload that ends after its video was deleted changes nothing', async () => {
  // This transfer ends 10 ms after its start, when `deleteVideo` has already outdated the attempt.
  // Its progress and its address must both be dropped.
  vi.mocked(transfer).mockImplementation(async ({ onProgress }) => {
    await new Promise((resolve) => setTimeout(resolve, 10))
    onProgress(1)
    return 'address'
  })
  const { state, handleFileSelect, startUpload, deleteVideo } = useLargeUpload()
  handleFileSelect(fileOf(5))
  startUpload()
  deleteVideo()
  await vi.runAllTimersAsync()
  expect(state).toMatchObject({ step: 'empty', percent: undefined })
  expect(handBack).not.toHaveBeenCalled()
})
