/*
 * Sends a picture from the album, and returns once the upload has been answered and the toast
 * shown.
 */
import type { Page } from '@playwright/test'
import { addFromAlbum, expectToast, tap } from './hand'

export async function sendPicture(page: Page, name: string | RegExp, toast: string) {
  // The wait starts together with the tap, so that even a quick response is noticed.
  await Promise.all([page.waitForResponse('**/oss/common/upload*'), addFromAlbum(page, () => tap(page, name))])
  await expectToast(page, toast)
}
