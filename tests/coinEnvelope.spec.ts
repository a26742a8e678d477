/*
 * Checks that opening a coin envelope adds its 6.6 coins to the member's total, and that a second
 * opening is refused.
 */
import { expect, test } from './fixtures'
import { button, expectPath, tap } from './support/hand'

test('a member opens a fair’s coin envelope only once, and its coins are added on "我的"', async ({ page, enter }) => {
  // Yields NaN while the button shows no amount, so the poll for more than 0 keeps waiting.
  const coins = async () => Number(/\d+\.\d\d/.exec((await button(page, /我的墟币/).textContent())!)?.[0])
  await enter('/pages/user/user')
  await expect.poll(coins).toBeGreaterThan(0)
  const before = await coins()

  await page.goto('/demo/fair')
  await tap(page, '拆')
  await expectPath(page, '/coin/myCoin')

  await page.goto('/pages/user/user')
  await expect.poll(coins).toBeCloseTo(before + 6.6)

  await page.goto('/demo/fair')
  await expect(button(page, '墟币')).toBeVisible()
  await page.reload()
  await tap(page, '墟币')
  await tap(page, '拆')
  await expect(page.getByText('您已领过本场墟币')).toBeVisible()
})
