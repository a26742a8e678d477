/*
 * Follows coupons from receipt to use on the app's own pages, and receives one through a direct
 * link. The first test logs in twice with one mobile number, because the used coupon must turn up
 * for the member who ordered.
 */
import { expect, front, test } from './fixtures'
import { button, card, openTab, expectPath, tap } from './support/hand'

test('a member receives a coupon in the coupon centre, orders with it and finds it among the used ones', async ({
  page,
  enter,
}) => {
  const mobile = '13800138001'
  await enter('/coupon/myCoupon', { mobile })
  await tap(page, /领券中心/)
  await card(page, '手气墟券').getByText('立即领取').tap()
  await front(page).locator('.packet').tap()
  await expect(card(page, '手气墟券').getByText('立即使用')).toBeVisible()
  await tap(page, '返回')
  await expectPath(page, '/coupon/couponCenter')
  await tap(page, '关闭')
  await expect(card(page, '手气墟券')).toContainText('已领')

  await card(page, '果园老客券').getByText('立即领取').tap()
  await expect(card(page, '果园老客券')).toContainText('已领')
  await tap(page, '返回')
  await expectPath(page, '/coupon/myCoupon')
  await card(page, '果园老客券').getByText('立即使用').tap()
  await front(page).getByText('丑苹果').first().tap()
  await tap(page, '立即购买')
  await tap(page, '增加')
  await tap(page, '立即购买')
  // The minus sign in this button shows that a discount is applied, so the order is not submitted
  // without a coupon.
  await expect(button(page, /墟券.*-/)).toBeVisible()
  await tap(page, '提交订单')
  await expectPath(page, '/expackage/order/pay')

  await enter('/coupon/myCoupon', { mobile })
  await openTab(page, '已使用')
  await expect(card(page, '果园老客券')).toContainText('已使用')
})

test('a member receives a coupon from a link, and "back" leads to "我的"', async ({ page, enter }) => {
  await enter('/coupon/index?couponId=316')
  await expect(front(page).getByText('活动已结束')).toBeVisible()
  await enter('/coupon/index?scene=315')
  await tap(page, '立即领取')
  // The one-element array demands exactly one card of this name, so a coupon received twice would
  // fail here.
  await expect(card(page, '乡亲专享券')).toHaveText([/立即使用/])
  await tap(page, '返回')
  await expectPath(page, '/pages/user/user')
})
