import { expect, front, test } from './fixtures'
import { shows, signIn, tap } from './support/hand'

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
