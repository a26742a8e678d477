/*
 * Checks that a viewer or scanner whose code can't be loaded closes with a message, and that
 * changing the page clears a requested preview.
 */
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { Cancelled, previewed, previewImages, scanCode } from './media'
import { router } from './page'
import PhoneScreens from './PhoneScreens.vue'
import { shownToast } from './ui/shown'

/**
 * Hoisted because `vi.mock` runs before the other statements of the module.
 */
const lost = vi.hoisted(() => () => Promise.reject(new TypeError('Failed to fetch dynamically imported module')))
vi.mock('./PictureViewer.vue', lost)
vi.mock('./CodeScanner.vue', lost)

test('if the file of viewer or scanner fails to load, a toast appears; a late viewer does not cover the next page', async () => {
  const place = document.createElement('div')
  createApp(PhoneScreens).mount(place)
  for (const open of [() => previewImages(['/a.png']), () => scanCode().catch((error) => error)]) {
    const answer = open()
    await vi.waitFor(() => expect(shownToast.value?.text).toBe('没有打开，请检查网络'))
    expect([previewed.value, place.childElementCount]).toEqual([null, 0])
    // The preview gives no error, while the scanner has to reject with `Cancelled`.
    expect(await answer).toSatisfy((failure) => !failure || failure instanceof Cancelled)
    // Otherwise the second round would pass on the first round's toast.
    shownToast.value = null
  }

  previewImages(['/a.png'])
  router.relaunch('/pages/user/user')
  expect(previewed.value).toBeNull()
})
