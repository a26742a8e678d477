/*
 * Checks that the app, loaded in a frame for a new user, leaves the surrounding page's storage and
 * history alone.
 */
import { expect, test } from './fixtures'

test.use({ hasConsented: false })

test('a new user sees a page in a frame without a consent question, and storage and history stay unchanged', async ({
  page,
}) => {
  await page.route('/around', (route) => route.fulfill({ contentType: 'text/html', body: '<body></body>' }))
  await page.goto('/around')
  // Gives the storage a known entry, so that overwriting or clearing it would show.
  await page.evaluate(() => localStorage.setItem('isMemberType', '"storeMember"'))
  const savedState = () => page.evaluate(() => [{ ...localStorage }, { ...sessionStorage }, history.length])
  const before = await savedState()

  // The frame has the same origin and shares the storage and the history length.
  await page.evaluate(() => (document.body.innerHTML = '<iframe src="/expackage/order/lcg_back_yinlian?INFO=signed">'))
  await expect(page.frameLocator('iframe').getByText('正在处理中...')).toBeVisible()
  // Waits, because the app normally changes the URL only after the page has appeared.
  await page.waitForTimeout(300)
  expect(await savedState()).toEqual(before)
})
