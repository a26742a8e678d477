/*
 * Makes the request for a topic fail, reloads the topic with the retry button, and then follows
 * one article into the cart. The abort must be in place before the page opens.
 */
import { expect, front, test } from './fixtures'
import { expectPath, tap } from './support/hand'

test('a member can reload a topic that failed to load, and its cart icon counts the goods added there', async ({
  page,
  faults,
}) => {
  const topic = '**/deco/special**'
  await page.route(topic, (route) => route.abort())
  await page.goto('/demo/enter?to=/pages/index/topic?id=22')
  await front(page).getByRole('button', { name: '重试' }).waitFor()
  // Must come before the tap, or the second attempt would be aborted too.
  await page.unroute(topic)
  await tap(page, '重试')
  await expect(front(page).getByRole('heading', { name: '冬日围炉煮茶' })).toBeVisible()

  const cart = front(page).getByRole('button', { name: '购物车', exact: true })
  const tea = front(page).getByRole('article').filter({ hasText: '野生红茶' })
  await tea.getByRole('button').tap()
  await expect(cart).toHaveText('1')
  // The count proves only the icon, so the cart itself must list the tea as well.
  await cart.tap()
  await expectPath(page, '/pages/cart/cart')
  await expect(front(page).getByText('野生红茶')).toBeVisible()
  expect(faults).toEqual([])
})
