import { expect, type Locator, type Page } from '@playwright/test'
import { front } from './phone'

/* What a thumb does on the page in front, or within a part of it. */

type Place = Page | Locator
const within = (place: Place) => ('goto' in place ? front(place) : place)
// The rows of a tab that is sliding away are still there.
const inUse = (found: Locator) => found.and(found.page().locator(':not([inert] *)'))

export const button = (place: Place, name: string | RegExp) =>
  inUse(within(place).getByRole('button', { name, exact: true })).last()
export const tap = (place: Place, name: string | RegExp) => button(place, name).tap()
export const fill = (place: Place, label: string, text: string) =>
  within(place).getByLabel(label, { exact: true }).last().fill(text)
export const tick = (page: Page, name: string | RegExp) => front(page).getByRole('checkbox', { name }).tap()
export const openTab = (page: Page, name: string | RegExp) => front(page).getByRole('tab', { name }).tap()
export const card = (page: Page, text: string | RegExp) =>
  inUse(front(page).getByRole('article')).filter({ hasText: text }).first()
export const sheet = (page: Page) => front(page).locator('.van-popup:visible').last()
/** No sheet lies over the page any more, not even one that is sliding away. */
export const isClear = (page: Page) => expect(front(page).locator('.van-popup:visible')).toHaveCount(0)
/** In the dialog over the page. */
export const agree = (page: Page, name = '确定') => page.getByRole('button', { name, exact: true }).last().tap()

export const shows = (page: Page, path: string) =>
  expect(front(page)).toHaveAttribute('data-path', path, { timeout: 15_000 })

export async function addPicture(page: Page, open: () => Promise<unknown>, file = 'public/icons/192.png') {
  const [album] = await Promise.all([page.waitForEvent('filechooser'), open()])
  await album.setFiles(file)
}
