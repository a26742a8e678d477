import { expect, front, test } from './fixtures'
import { button, says, shows, signIn, tap } from './support/hand'

test('a guest sets a reminder through the login, then opens a running goods at its seckill price', async ({
  page,
  enter,
}) => {
  const stage = (name: string) => front(page).getByRole('tab', { name }).first().tap()
  const zone = (name: string) => front(page).locator('.zone-card', { hasText: name })

  await enter('/expackage/seckill/seckill?seckillId=701', { mobile: 'guest' })
  await stage('即将开始')
  await tap(zone('洋槐蜜'), '预约抢购')
  await signIn(page, '13800138000')

  await stage('即将开始')
  await tap(zone('洋槐蜜'), '预约抢购')
  await expect(zone('洋槐蜜')).toContainText('已预约抢购')

  await stage('正在秒杀')
  const price = (await zone('砂糖橘').locator('.price').innerText()).replace('¥', '')
  await tap(zone('砂糖橘'), '立即抢购')
  await shows(page, '/standard/product/detail')
  await expect(front(page).getByText(price).first()).toBeVisible()
})

test('a reminder that waits for a list which is lost again says so', async ({ page, enter }) => {
  await enter('/expackage/seckill/storeSeckill?storeId=103')
  await expect(button(page, '设置提醒')).toBeVisible()
  await front(page).locator('.zone-card').first().tap()
  await shows(page, '/standard/product/detail')
  await page.route('**/seckill/listStoreGoods*', (route) => route.abort())
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('listStoreGoods'))
  await page.goBack()
  await lost
  await tap(page, '设置提醒')
  await says(page, '网络不给力')
})
