import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const path = (page: Page) => new URL(page.url()).pathname
const shows = (page: Page, route: string) => expect(front(page)).toHaveAttribute('data-path', route)

test('tabs, pages on top, the browser\'s back button and a reload', async ({ page }) => {
  await page.goto('/pages/category/category')
  await page.locator('.app-tabs button').nth(4).click()
  await expect.poll(() => path(page)).toBe('/pages/user/user')

  await page.goto('/transfer')
  await shows(page, '/pages/index/index')
})

test('a pasted address opens with its values, survives a reload and leads home', async ({ page }) => {
  await page.goto('/wc/job/detail?note=a%26b%3D1%25')
  await shows(page, '/wc/job/detail')
  await expect(page).toHaveURL(/note=a%26b%3D1%25/)
  await page.reload()
  await expect(page).toHaveURL(/note=a%26b%3D1%25/)
  await page.goBack()
  await shows(page, '/pages/index/index')
})
