import { expect, front, test } from './fixtures'
import {
  answerDialog,
  button,
  card,
  fill,
  loseResponse,
  openTab,
  expectText,
  expectPath,
  logIn,
  tap,
} from './support/hand'
import { swipeLeft } from './support/swipe'

const SHOP = '/standard/store/shopHomePage'

test('a member finds a shop in the shop street, takes its coupon, follows it and unfollows it', async ({
  page,
  enter,
}) => {
  await enter('/standard/store/list')
  await front(page).getByRole('searchbox').fill('联合馆')
  await tap(page, '搜索')
  await expect(front(page).getByRole('article')).toHaveCount(1)
  await tap(page, '进店')

  await openTab(page, '墟劵')
  await card(page, '官岭村').scrollIntoViewIfNeeded()
  await card(page, '山下阳村').scrollIntoViewIfNeeded()
  await tap(card(page, '西坑村'), '立即领取')
  await expect(card(page, '西坑村')).toContainText('已领取')
  await expect(front(page).getByRole('article')).toHaveCount(12)

  await tap(page, '首页')
  await tap(page, '关注网店')
  await expect(button(page, '已关注网店')).toBeVisible()
  await expect(front(page)).toContainText('人气：2051')

  await tap(page, '更多')
  await front(page).getByRole('menuitem', { name: '个人中心' }).tap()
  await tap(page, /4\s*关注网店/)
  const row = front(page).locator('.followed', { hasText: '松阳助农联合馆' })
  await swipeLeft(row)
  await row.getByRole('button', { name: '取消关注' }).tap()
  await expect(row).toHaveCount(0)
  await expect(front(page).getByRole('article')).toHaveCount(3)
})

test('a video author asks to be bound to a shop (绑定网店) and cancels that, although both responses are lost', async ({
  page,
  enter,
}) => {
  await enter('/standard/store/bindStore?storeId=107&type=bind&storeName=红旗村散养鸡场')
  await fill(page, '验证码：', '246810')
  await loseResponse(page, '*video/store/bindStore*')
  await tap(page, '一键申请')
  await expectPath(page, '/standard/store/bindStoreList')
  await front(page).getByText('红旗村散养鸡场').tap()
  await loseResponse(page, '*cancelBindStore*')
  await tap(page, '取消申请')
  await answerDialog(page, '请确认是否取消绑定网店申请？')
  await expectPath(page, '/standard/store/bindStoreList')
  await expect(front(page)).toContainText('已撤销')
  await page.goBack()
  await expect(front(page)).not.toHaveAttribute('data-path', '/standard/store/bindStore')
})

test('a guest scans the code on a table, logs in and orders for that table', async ({ page, enter }) => {
  await enter(`${SHOP}?scene=112%252C5`, { mobile: 'guest' })
  await expectPath(page, '/user_middle/public/loginMobile')
  await tap(page, '密码登录')
  await logIn(page, '13800138001')

  await tap(card(page, '手工桃酥'), '加入购物车')
  await expect(button(page, '购物车')).toContainText('1')
  await tap(page, '分类')
  await tap(page, '坚果炒货')
  await expectPath(page, '/standard/store/productSearch')
  await front(page).getByRole('article').first().tap()
  await expectPath(page, '/standard/product/detail')
  await tap(page, /加入购物车/)
  await front(page)
    .getByRole('dialog')
    .getByRole('button', { name: /确定|加入购物车/ })
    .tap()
  await expect(front(page).getByRole('dialog')).toBeHidden()
  await tap(page, /(?<!加入)购物车/)

  await expectPath(page, '/pages/cart/cart_live')
  await tap(page, '结算(2)')
  await expectPath(page, '/expackage/order/confirmOrder')
  // Orders at a table have no freight. Until the page knows that, submitting would ask about a changed amount.
  await expectText(page, '免运费')
  const submitted = page.waitForRequest(/orderOperate\/submit/)
  // "提交订单" ignores a tap right after one on the previous page.
  await page.waitForTimeout(1000)
  await tap(page, /提交订单/)
  expect(String((await submitted).postDataJSON().qrCodeId)).toBe('5')
  await expectPath(page, '/expackage/order/pay')
})

test('a guest who logs in from a link in a shop’s decoration reaches the link’s target', async ({ page, enter }) => {
  await page.route('**/deco/storeIndex*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('spell_group', 'voucher_center') })
  })
  await enter(`${SHOP}?vid=103`, { mobile: 'guest' })
  await tap(page, '拼团')
  await answerDialog(page, '请登录')
  await tap(page, '密码登录')
  await logIn(page, '13800138001')
  await expectPath(page, '/coupon/couponCenter')
})
