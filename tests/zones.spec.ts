/*
 * Checks offers whose state changes while a customer uses them: a login interrupts a reminder, a
 * list fails to reload, and group buys end before joining or paying. `hook` ends a group at a
 * chosen moment, so its place between the taps decides which refusal is tested.
 */
import { expect, front, test } from './fixtures'
import { button, payFromBalance, expectToast, sheet, expectPath, logIn, tap } from './support/hand'

test('a guest logs in to set a seckill (秒杀) reminder, then opens goods of the running seckill at its price', async ({
  page,
  enter,
}) => {
  const stage = (name: string) => front(page).getByRole('tab', { name }).first().tap()
  const zone = (name: string) => front(page).locator('.zone-card', { hasText: name })

  await enter('/expackage/seckill/seckill?seckillId=701', { mobile: 'guest' })
  await stage('即将开始')
  await tap(zone('洋槐蜜'), '预约抢购')
  await logIn(page, '13800138000')

  // The first attempt only led to the login, so the guest chooses the stage and the goods again.
  await stage('即将开始')
  await tap(zone('洋槐蜜'), '预约抢购')
  await expect(zone('洋槐蜜')).toContainText('已预约抢购')

  await stage('正在秒杀')
  // Taken from the list, so that the goods page is compared with what the buyer saw there: ¥5.9 is
  // searched for as 5.9.
  const price = (await zone('砂糖橘').locator('.price').innerText()).replace('¥', '')
  await tap(zone('砂糖橘'), '立即抢购')
  await expectPath(page, '/standard/product/detail')
  await expect(front(page).getByText(price).first()).toBeVisible()
})

test('a member who sets a reminder while the list fails to reload sees an error', async ({ page, enter }) => {
  await enter('/expackage/seckill/storeSeckill?storeId=103')
  await expect(button(page, '设置提醒')).toBeVisible()
  await front(page).locator('.zone-card').first().tap()
  await expectPath(page, '/standard/product/detail')
  await page.route('**/seckill/listStoreGoods*', (route) => route.abort())
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('listStoreGoods'))
  await page.goBack()
  // The tap must come after the reload has failed, not while it is still running.
  await lost
  await tap(page, '设置提醒')
  await expectToast(page, '网络不给力')
})

test('a buyer who joins a group buy that has just ended is refused, on the goods page and at the cashier', async ({
  page,
  enter,
  hook,
}) => {
  const groups = front(page).locator('.groups')
  const join = async (leader: string, ends?: number) => {
    await tap(groups.locator('li', { hasText: leader }), '去参团')
    await tap(page, '参与拼单')
    // Ends the group after its sheet has opened, so the page still offers a group that the server
    // must refuse.
    if (ends) await hook('activity-time', { id: ends })
    await sheet(page)
      .getByRole('button', { name: /去参团/ })
      .tap()
  }
  await enter('/standard/product/detail?goodsId=1030&productId=103001')
  await expect(groups).toContainText('4人正在拼单')
  await join('老王种菜', 5060)
  await expectToast(page, '该拼单已结束或已满员')
  await expect(groups).toContainText('3人正在拼单')

  await join('小红在路上')
  await tap(page, '提交订单')
  await expect(front(page).getByText('余额支付')).toBeVisible()
  // Here the order already exists when its group ends, so the refusal comes at payment and the
  // order is cancelled.
  await hook('activity-time', { id: 5061 })
  await payFromBalance(page)
  await expectToast(page, '该拼单已结束或已满员')
  await expectPath(page, '/expackage/order/list')
  await expect(front(page).locator('article').first()).toContainText('已取消')
})
