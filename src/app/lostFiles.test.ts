/*
 * Checks the picture retries with fake timers, by firing error events at an image and counting
 * assignments to its `src`.
 */
import { expect, test, vi } from 'vitest'
import { regainPictures } from './lostFiles'

test('a lost picture is retried three times, and again when the network returns', async () => {
  vi.useFakeTimers()
  regainPictures()
  const asked = vi.fn()
  const picture = document.createElement('img')
  Object.defineProperty(picture, 'src', { get: () => 'https://shop.example/a.png', set: asked })
  document.body.append(picture)
  const lose = async () => {
    picture.dispatchEvent(new Event('error'))
    await vi.runAllTimersAsync()
    return asked.mock.calls.length
  }
  for (const count of [1, 2, 3, 3]) expect(await lose()).toBe(count)

  dispatchEvent(new Event('online'))
  expect(asked).toHaveBeenCalledTimes(4)
  // Giving up also deleted the picture's count, so this error starts again at 0 and gets a retry.
  expect(await lose()).toBe(5)
})
