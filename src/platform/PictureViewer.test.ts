/*
 * Drives the viewer with fake time and failing pictures to count its attempts.
 */
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { previewImages } from './media'
import PictureViewer from './PictureViewer.vue'

test('a picture that fails to load is retried three times at most', async () => {
  vi.useFakeTimers()
  previewImages(['/a.png'])
  const place = document.createElement('div')
  createApp(PictureViewer).mount(place)
  await vi.advanceTimersByTimeAsync(100)
  const asked = []
  // Looks the picture up anew after each wait and ends once the viewer has removed it.
  for (let picture; (picture = place.querySelector('img')); await vi.advanceTimersByTimeAsync(10_000)) {
    asked.push(picture.getAttribute('src'))
    picture.dispatchEvent(new Event('error'))
  }
  // One attempt and three retries, each with a different address.
  expect(asked).toEqual(['/a.png', '/a.png#', '/a.png##', '/a.png###'])
})
