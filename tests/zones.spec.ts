import { expect, front, test } from './fixtures'

test('a guest sets a reminder through the login, then opens a running goods at its seckill price', async ({
  page,
  enter,
}) => {
  const tap = (name: string | RegExp) => front(page).getByRole('button', { name }).last().tap()
  const stage = (name: string) => front(page).getByRole('tab', { name }).first().tap()
  const card = (name: string) => front(page).locator('.zone-card', { hasText: name })

  await enter('/expackage/seckill/seckill?seckillId=701', { mobile: 'guest' })
  await stage('即将开始')
  await card('洋槐蜜').getByRole('button', { name: '预约抢购' }).tap()
  await front(page).getByLabel('账号或手机号').fill('13800138000')
  await front(page).getByLabel('密码', { exact: true }).fill('market2026')
  await front(page).getByRole('checkbox', { name: '同意协议' }).check()
  await tap(/^登录$/)

  await stage('即将开始')
  await card('洋槐蜜').getByRole('button', { name: '预约抢购' }).tap()
  await expect(card('洋槐蜜')).toContainText('已预约抢购')

  await stage('正在秒杀')
  const price = (await card('砂糖橘').locator('.price').innerText()).replace('￥', '')
  await card('砂糖橘').getByRole('button', { name: '立即抢购' }).tap()
  await expect(front(page)).toHaveAttribute('data-path', '/standard/product/detail')
  await expect(front(page).getByText(price).first()).toBeVisible()
})
