import { expect, front, test } from './fixtures'
import { button, expectText, expectPath, tap } from './support/hand'

const backend = '**/v3/**'

test('the home draws what it showed last while the backend is silent; a goods far down is left to the same row', async ({
  page,
  faults,
}) => {
  await page.goto('/pages/index/index')
  await tap(page, '关闭')
  const goods = front(page).getByRole('article').filter({ hasText: '高山小白菜' })
  await expect(goods).toBeVisible()

  await page.route(backend, () => {})
  await page.reload()
  await expect(goods).toBeVisible()
  await page.unroute(backend)

  const place = async () => Math.round((await goods.boundingBox())!.y)
  const aim = { position: { x: 60, y: 60 } }
  // A tap scrolls to what it cannot reach yet.
  await goods.tap({ ...aim, trial: true })
  const before = await place()
  await goods.tap(aim)
  await expect(front(page).getByRole('heading', { level: 1 })).toContainText('高山小白菜')
  await front(page).getByRole('button', { name: '返回' }).first().tap()
  await expectPath(page, '/pages/index/index')
  expect(await place()).toBe(before)
  expect(faults).toEqual([])
})

test('what follows the first screen comes, though its file was lost on the way', async ({ page }) => {
  // The browser fetches it ahead, and then once more.
  let lost = 0
  await page.route('**/assets/*.js', async (route) => {
    const response = await route.fetch()
    const isBelow = lost < 2 && (await response.text()).includes('更多直播')
    await (isBelow ? (lost++, route.abort()) : route.fulfill({ response }))
  })
  await page.goto('/pages/index/index')
  await expect(front(page).getByText('更多直播')).toHaveCount(1)
  expect(lost).toBe(2)
})

test('a category stays chosen when it is known only later that the home begins with "推荐"', async ({
  page,
  enter,
}) => {
  let answer = () => {}
  const chosen = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/getSettings?names=app_home*', (route) =>
    route.fulfill({ json: { state: 200, data: ['0', '1'] } }),
  )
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
