/*
 * Checks the home page under bad timing: a silent backend, a script that fails to load, and a tab
 * that arrives after the member has chosen another. Route handlers hold, abort or replace the
 * requests, and the assertions look at what the visitor still sees.
 */
import { expect, front, test } from './fixtures'
import { button, expectText, expectPath, tap } from './support/hand'

const backend = '**/v3/**'

test('a guest sees the stored home page while the backend is silent, and returns from goods to the same row', async ({
  page,
  faults,
}) => {
  await page.goto('/pages/index/index')
  await tap(page, '关闭')
  const goods = front(page).getByRole('article').filter({ hasText: '高山小白菜' })
  await expect(goods).toBeVisible()

  // The handler neither answers nor aborts, so these requests hang and the goods shown after the
  // reload cannot come from them.
  await page.route(backend, () => {})
  await page.reload()
  await expect(goods).toBeVisible()
  await page.unroute(backend)

  const place = async () => Math.round((await goods.boundingBox())!.y)
  const aim = { position: { x: 60, y: 60 } }
  // The trial tap scrolls the row into view.
  await goods.tap({ ...aim, trial: true })
  // Measured after the trial tap; otherwise the scrolling done by the real tap would count as a
  // shift.
  const before = await place()
  await goods.tap(aim)
  await expect(front(page).getByRole('heading', { level: 1 })).toContainText('高山小白菜')
  await front(page).getByRole('button', { name: '返回' }).first().tap()
  await expectPath(page, '/pages/index/index')
  expect(await place()).toBe(before)
  expect(faults).toEqual([])
})

test('a guest sees the lower part of the home page although its script fails to load twice', async ({ page }) => {
  // Both the browser’s preload and the first real request fail.
  let lost = 0
  await page.route('**/assets/*.js', async (route) => {
    const response = await route.fetch()
    // `lost` stops at 2, so the third request for this script gets through. The comma expression
    // counts the loss and yields the promise of `abort()`.
    const isBelow = lost < 2 && (await response.text()).includes('更多直播')
    await (isBelow ? (lost++, route.abort()) : route.fulfill({ response }))
  })
  await page.goto('/pages/index/index')
  await expect(front(page).getByText('更多直播')).toHaveCount(1)
  expect(lost).toBe(2)
})

test('a category that a member has chosen on the home page stays chosen when the tab "推荐" is added later', async ({
  page,
  enter,
}) => {
  let answer = () => {}
  const chosen = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/getSettings?names=app_home*', (route) =>
    route.fulfill({ json: { state: 200, data: ['0', '1'] } }),
  )
  // This request stays open until `answer()` is called, which happens after the category has been
  // chosen and its goods are visible.
  await page.route('**/recommend/index/type*', (route) => chosen.then(() => route.fallback()))
  await enter('/pages/index/index')
  await tap(page, '关闭')
  const tabs = front(page).getByRole('navigation').first()
  await tap(tabs, '时令蔬菜')
  await expectText(page, '葱姜蒜')
  answer()
  await expect(button(tabs, '推荐')).toBeVisible()
  await expect(button(tabs, '时令蔬菜')).toHaveClass(/active/)
})
