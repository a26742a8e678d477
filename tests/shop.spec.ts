import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { swipeLeft } from './support/swipe'

const SHOP = '/standard/store/shopHomePage'

const button = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name, exact: true })
const shows = (page: Page, route: string) => expect(front(page)).toHaveAttribute('data-path', route)
const card = (page: Page, text: string) => front(page).getByRole('article').filter({ hasText: text })

test('from the shop street to a coupon and a follow, which the followed shops take back', async ({ page, enter }) => {
  await enter('/standard/store/list')
  await front(page).getByRole('searchbox').fill('联合馆')
  await button(page, '搜索').tap()
  await expect(front(page).getByRole('article')).toHaveCount(1)
  await button(page, '进店').tap()

  await front(page).getByRole('tab', { name: '墟劵' }).tap()
  await card(page, '官岭村').scrollIntoViewIfNeeded()
  await card(page, '山下阳村').scrollIntoViewIfNeeded()
  await card(page, '西坑村').getByRole('button', { name: '立即领取' }).tap()
  await expect(card(page, '西坑村')).toContainText('已领取')
  await expect(front(page).getByRole('article')).toHaveCount(12)

  await button(page, '首页').tap()
  await button(page, '关注网店').tap()
  await expect(button(page, '已关注网店')).toBeVisible()
  await expect(front(page)).toContainText('人气：2051')

  await button(page, '更多').tap()
  await front(page).getByRole('menuitem', { name: '个人中心' }).tap()
  await button(page, /4\s*关注网店/).tap()
  const row = front(page).locator('.followed', { hasText: '松阳助农联合馆' })
  await swipeLeft(row)
  await row.getByRole('button', { name: '取消关注' }).tap()
  await expect(row).toHaveCount(0)
  await expect(front(page).getByRole('article')).toHaveCount(3)
})

test('a guest scans a table’s code, signs in and orders at that table', async ({ page, enter }) => {
  await enter(`${SHOP}?scene=112%252C5`, { mobile: 'guest' })
  await shows(page, '/user_middle/public/loginMobile')
  await button(page, '密码登录').tap()
  await front(page).getByLabel('账号或手机号').fill('13800138001')
  await front(page).getByLabel('密码', { exact: true }).fill('market2026')
  await front(page).getByRole('checkbox', { name: '同意协议' }).tap()
  await button(page, '登录').tap()

  await card(page, '手工桃酥').getByRole('button', { name: '加入购物车' }).tap()
  await expect(button(page, '购物车')).toContainText('1')
  await button(page, '分类').tap()
  await button(page, '坚果炒货').tap()
  await shows(page, '/standard/store/productSearch')
  await front(page).getByRole('article').first().tap()
  await shows(page, '/standard/product/detail')
  await button(page, /加入购物车/)
    .last()
    .tap()
  await front(page)
    .getByRole('dialog')
    .getByRole('button', { name: /确定|加入购物车/ })
    .tap()
  await expect(front(page).getByRole('dialog')).toBeHidden()
  await button(page, /(?<!加入)购物车/)
    .last()
    .tap()

  await shows(page, '/pages/cart/cart_live')
  await button(page, '结算(2)').tap()
  await shows(page, '/expackage/order/confirmOrder')
  const submitted = page.waitForRequest(/orderOperate\/submit/)
  await button(page, /提交订单/).tap()
  expect(String((await submitted).postDataJSON().qrCodeId)).toBe('5')
  await shows(page, '/expackage/order/pay')
})
