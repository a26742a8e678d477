import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const button = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name, exact: true }).last()
const card = (page: Page, name: string) => front(page).locator('article', { hasText: name })
const isOn = (page: Page, path: string) => expect(front(page)).toHaveAttribute('data-path', path)

test('a coupon is received in the centre, pays for an order and is found among the used', async ({ page, enter }) => {
  const mobile = '13800138001'
  await enter('/coupon/myCoupon', { mobile })
  await button(page, /领券中心/).tap()
  await card(page, '手气墟券').getByText('立即领取').tap()
  await front(page).locator('.packet').tap()
  await expect(card(page, '手气墟券').getByText('立即使用')).toBeVisible()
  await button(page, '返回').tap()
  await isOn(page, '/coupon/couponCenter')
  await button(page, '关闭').tap()
  await expect(card(page, '手气墟券')).toContainText('已领')

  await card(page, '果园老客券').getByText('立即领取').tap()
  await expect(card(page, '果园老客券')).toContainText('已领')
  await button(page, '返回').tap()
  await isOn(page, '/coupon/myCoupon')
  await card(page, '果园老客券').getByText('立即使用').tap()
  await front(page).getByText('丑苹果').first().tap()
  await button(page, '立即购买').tap()
  await button(page, '增加').tap()
  await button(page, '立即购买').tap()
  await expect(button(page, /墟券.*-/)).toBeVisible()
  await button(page, '提交订单').tap()
  await isOn(page, '/expackage/order/pay')

  await enter('/coupon/myCoupon', { mobile })
  await front(page).getByRole('tab', { name: '已使用' }).tap()
  await expect(card(page, '果园老客券')).toContainText('已使用')
})

test('an appointed coupon is received by its link, whose page leads back to the member', async ({ page, enter }) => {
  await enter('/coupon/index?couponId=316')
  await expect(front(page).getByText('活动已结束')).toBeVisible()
  await enter('/coupon/index?scene=315')
  await button(page, '立即领取').tap()
  await expect(card(page, '乡亲专享券')).toHaveText([/立即使用/])
  await button(page, '返回').tap()
  await isOn(page, '/pages/user/user')
})
