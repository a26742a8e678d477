import { expect, front, test } from './fixtures'

test('the coins of a fair’s envelope stand on the member’s tab, and it does not open again that day', async ({
  page,
  enter,
}) => {
  const button = (name: string | RegExp) => front(page).getByRole('button', { name, exact: true })
  const coins = async () => Number(/\d+\.\d\d/.exec((await button(/我的墟币/).textContent())!)?.[0])
  await enter('/pages/user/user')
  await expect.poll(coins).toBeGreaterThan(0)
  const before = await coins()

  await page.goto('/demo/fair')
  await button('拆').tap()
  await expect(front(page)).toHaveAttribute('data-path', '/coin/myCoin')

  await page.goto('/pages/user/user')
  await expect.poll(coins).toBeCloseTo(before + 6.6)

  await page.goto('/demo/fair')
  await expect(button('墟币')).toBeVisible()
  await page.reload()
  await button('墟币').tap()
  await button('拆').tap()
  await expect(page.getByText('您已领过本场墟币')).toBeVisible()
})
