/*
 * Checks that a cart survives the moments when it could get lost: a guest's login, a management
 * session, going back from an order and an order that was broken off. The first test writes a
 * guest's cart into the browser's storage and takes it through login and checkout, with totals and
 * counts showing what was kept. The second starts as a member and checks that an unfinished order
 * doesn't leak into the next one.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { tapInDialog, expectPath, logIn, tap } from './support/hand'

// A guest’s cart as the app stores it.
const line = (productId: number, goodsName: string, productPrice: number) => ({
  buyNum: 1,
  goodsId: Math.floor(productId / 100),
  productId,
  goodsName,
  isChecked: 1,
  productPrice,
})
const shop = (storeId: number, ...cartList: object[]) => ({
  storeId,
  storeName: '网店',
  checkedAll: true,
  promotionCartGroupList: [{ cartList }],
})
/**
 * Three lines of one piece each from two shops. The goods id follows from the product id: 100101 /
 * 100, rounded down, is 1001.
 */
const guestCart = {
  storeCartGroupList: [
    shop(102, line(100101, '洛川红富士苹果', 32.8), line(100201, '丑苹果', 25.9)),
    shop(101, line(101001, '脐橙', 29.9)),
  ],
  checkedAll: true,
  invalidList: [],
}

/**
 * Finds a row by the name of its checkbox. Part of the name is enough, but it must be unique: "苹果"
 * would match two rows.
 */
const row = (page: Page, name: string) =>
  front(page)
    .getByRole('article')
    .filter({ has: page.getByRole('checkbox', { name }) })
const expectCounts = async (page: Page, wanted: Record<string, number>) => {
  for (const [name, count] of Object.entries(wanted))
    await expect(row(page, name).getByLabel('数量')).toHaveValue(String(count))
}

test('a guest’s cart is still there after the login, and only the ticked goods are ordered', async ({
  page,
  faults,
}) => {
  // A page of the app has to be open first, because the storage belongs to its origin. The next
  // navigation then reads the cart.
  await page.goto('/pages/cart/cart_live?source=live')
  await page.evaluate((cart) => localStorage.setItem('cart_list', JSON.stringify(cart)), guestCart)
  await page.goto('/pages/cart/cart')
  await expect(front(page)).toContainText('您选好的3件商品还在')
  await page.goto('/pages/cart/cart_live?source=live')
  await row(page, '洛川').getByRole('button', { name: '+' }).tap()
  await row(page, '脐橙').getByLabel('数量').fill('3')
  // 2 * 32.80 + 25.90 + 3 * 29.90 = 181.20. Without the 25.90 line, 155.30 must remain after the
  // login.
  await expect(front(page).locator('.total')).toHaveText('合计:¥181.20')
  await row(page, '丑苹果').getByRole('checkbox').tap()
  await tap(page, '结算(2)')
  await tapInDialog(page, '去登录')

  await expectPath(page, '/user_middle/public/loginMobile')
  await tap(page, '密码登录')
  await logIn(page, '13800138000')

  await expectPath(page, '/pages/cart/cart_live')
  await expectCounts(page, { 洛川: 2, 丑苹果: 1, 脐橙: 3 })
  await expect(front(page).locator('.total')).toHaveText('合计:¥155.30')
  // Ticks this row and then unticks the other two, so that the deletion affects one item.
  await row(page, '丑苹果').getByRole('checkbox').tap()
  await tap(page, '管理')
  await row(page, '洛川').getByRole('checkbox').tap()
  await row(page, '脐橙').getByRole('checkbox').tap()
  await tap(page, '删除所选')
  await expect(page.getByRole('alertdialog')).toContainText('确定删除1件商品?')
  await tapInDialog(page)
  await expect(row(page, '丑苹果')).toHaveCount(0)

  await tap(page, '完成')
  // This tap unticks the row, so leaving the management mode must have kept it ticked. What
  // remains is 2 * 29.90 = 59.80.
  await row(page, '洛川').getByRole('checkbox').tap()
  await row(page, '脐橙').getByRole('button', { name: '-' }).tap()
  await tap(page, '结算(1)')
  await expectPath(page, '/expackage/order/confirmOrder')
  await expect(front(page).getByText('脐橙')).toBeVisible()
  await expect(front(page).getByText('洛川')).toHaveCount(0)
  await expect(front(page)).toContainText('59.80')

  await page.goBack()
  await expectCounts(page, { 洛川: 2, 脐橙: 2 })
  expect(faults).toEqual([])
})

test('after an interrupted order from the cart, a member’s next order contains the newly chosen goods', async ({
  page,
  enter,
}) => {
  async function checkOut(name: string) {
    await front(page).locator('.goods', { hasText: name }).getByRole('button').tap()
    await tap(page, '结算(1)')
    await expectPath(page, '/expackage/order/confirmOrder')
    await expect(front(page).getByText(name)).toBeVisible()
    await expect(front(page).getByRole('radio', { checked: true })).toBeVisible()
  }
  await enter('/pages/cart/cart')
  await checkOut('脐橙')
  // The handler never answers, which leaves the first order hanging halfway.
  await page.route(/payInfo/, () => {})
  // "提交订单" ignores a tap right after one on the previous page.
  await page.waitForTimeout(600)
  await Promise.all([page.waitForRequest(/payInfo/), tap(page, '提交订单')])
  await page.goto('/pages/cart/cart')
  await checkOut('洗衣皂')
})
