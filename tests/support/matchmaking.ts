import type { Page } from '@playwright/test'
import { expect, front } from '../fixtures'

export const shows = (page: Page, route: string) => expect(front(page)).toHaveAttribute('data-path', route)
export const tap = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name }).first().tap()
export const reads = (page: Page, text: string) => expect(front(page).getByText(text).first()).toBeVisible()
export const told = (page: Page, text: string) => expect(page.getByRole('status').getByText(text)).toBeVisible()

export async function sendPicture(page: Page, name: string, toast: string) {
  await tap(page, name)
  const [album] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选择').tap()])
  await Promise.all([page.waitForResponse('**/oss/common/upload*'), album.setFiles('public/icons/192.png')])
  await told(page, toast)
}
