/*
 * Taps the same order button on two sites shown in the app's iframe: the first must stay where it
 * is, the second must lead to the order list.
 */
import { expect, front, test } from './fixtures'
import { expectPath } from './support/hand'

test('a web page shown in the app cannot open the member’s orders by `postMessage`, but the bank’s page can', async ({
  page,
}) => {
  await page.goto('/demo/enter?page=/pages/index/skip_to')
  const site = front(page).frameLocator('iframe')
  await expect(front(page).getByRole('heading', { name: '种植课堂' })).toBeVisible()
  await site.getByRole('button', { name: '去我的订单' }).tap()
  // The link can be tapped only while the site is still shown, so it proves that the order button
  // led nowhere.
  await site.getByRole('link', { name: '下一课' }).tap()
  await expect(site.getByText('开春怎么施肥')).toBeVisible()

  await page.goto('/demo/enter?page=/pages/index/webviewLcg')
  // Neither of these two messages may keep the third from working.
  await site.getByRole('button', { name: '没有 code 的消息' }).tap()
  await site.getByRole('button', { name: '网站自己的消息' }).tap()
  await site.getByRole('button', { name: '去我的订单' }).tap()
  await expectPath(page, '/expackage/order/list')
})
