/*
 * Runs the shop inside other apps and checks that logins made through them lose neither the guest
 * cart, nor an open form, nor the page the user wanted. The surroundings are chosen first, mostly
 * through `world`, because the page has to find them when it loads. Then a response with state 266
 * or a lost response disturbs the login, and the test follows the user back to the starting point.
 * The guest cart travels through `cart_list` in the local storage.
 */
import type { Page, Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { button, field, fill, loseResponse, expectPath, expectText, tap, tapInOtherApp, tick } from './support/hand'

/**
 * One checked line with two pieces. The tests expect `结算(1)`, so the number on that button counts
 * lines and not pieces.
 */
const line = { goodsId: 1002, productId: 100201, buyNum: 2, isChecked: 1 }
const guestCart = { storeCartGroupList: [{ promotionCartGroupList: [{ cartList: [line] }] }] }
const QUICK_LOGIN = '/user_middle/public/quickLogin'
const expired = (route: Route) => route.fulfill({ json: { state: 266, code: 266 } })

async function logInByContainer(page: Page) {
  await expectPath(page, QUICK_LOGIN)
  await tick(page, '同意协议')
  await tap(page, '立即登录')
}

test('inside the bank’s app, a returning customer is signed in and keeps the guest cart, even if a response is lost', async ({
  page,
  world,
}) => {
  await world({ 'bank-app': 'on' })
  // An init script runs before the page’s own scripts, so the very first load already finds the
  // old token and the cart. The token is stored as JSON, hence the inner quotes, which are gone
  // again in the header `Bearer expired`.
  await page.addInitScript((cart) => {
    localStorage.setItem('USER_ACCESS_TOKEN', '"expired"')
    localStorage.setItem('cart_list', JSON.stringify(cart))
  }, guestCart)
  // Requests that carry the old token are turned down, while those with another token or none get
  // the normal answer. The test can go on only if the page replaces the token.
  await page.route('**/deco/index*', async (route) =>
    (await route.request().allHeaders()).authorization === 'Bearer expired'
      ? route.fulfill({ json: { state: 266 } })
      : route.fallback(),
  )
  await loseResponse(page, 'v3/frontLogin/oauth/login')
  await page.goto('/')
  await tap(page, '关闭')
  await page.getByRole('button', { name: /^(\d+ )?购物车$/ }).tap()
  await tap(page, '结算(1)')
  await expectPath(page, '/expackage/order/confirmOrder')
})

test('inside the partner’s app, a member gets back the guest cart and an open form after the login', async ({
  page,
  world,
}) => {
  await world({ container: 'on' })
  await page.goto('/pages/cart/cart')
  await expectPath(page, QUICK_LOGIN)
  // The cart is written while the login page is open. Going back and opening the cart then shows
  // the state of a guest who has goods.
  await page.evaluate((cart) => localStorage.setItem('cart_list', JSON.stringify(cart)), guestCart)
  await page.goBack()
  await tap(page, '关闭')
  await page.getByRole('button', { name: '购物车', exact: true }).tap()
  await tap(page, '去登录')
  await page.evaluate(() => {
    const bridge = window.JSBridge!
    const { getLoginCode } = bridge
    // The first call puts the original function back and returns without calling it, so that tap
    // yields no login code. The second tap reaches the real function.
    bridge.getLoginCode = () => (bridge.getLoginCode = getLoginCode)
  })
  await logInByContainer(page)
  // The partner’s app has not answered the first tap. Its indicator blocks the next one for 10 seconds.
  await tap(page, '立即登录')
  await expectPath(page, '/pages/cart/cart')
  await expect(button(page, '结算(1)')).toBeVisible()

  await page.goto('/report/index/index')
  await fill(page, '举报内容', '称重不足')
  // The first attempt to submit the form finds an expired login; `times` lets a later one through.
  // The text typed before must still be there after the login.
  await page.route('**/*omplaint/add*', (route) => route.fulfill({ json: { state: 266 } }), { times: 1 })
  await tap(page, '提交')
  await loseResponse(page, 'v3/member/front/member/getInfo')
  await logInByContainer(page)
  await expectPath(page, '/report/index/index')
  await expect(field(page, '举报内容')).toHaveValue('称重不足')
})

test('inside the maker’s host app, a guest who logs in can pay in a shop and keeps the guest cart', async ({
  page,
  world,
  enter,
}) => {
  await world({ host: 'android' })
  await enter('/pages/index/index', { mobile: 'guest' })
  // `enter` has opened the shop’s origin, which the page needs before its local storage can be
  // filled.
  await page.evaluate((cart) => localStorage.setItem('cart_list', JSON.stringify(cart)), guestCart)
  await page.goto('/expackage/order/pay_offline?goodsId=1690&productId=169001')
  await tapInOtherApp(page, '允许')
  await expect(field(page, '金额')).toBeVisible()
  await page.goto('/pages/cart/cart')
  await expect(button(page, '结算(1)')).toBeVisible()
})

test('inside the maker’s host app, seller pages continue once the host app has renewed an expired login', async ({
  page,
  world,
  enter,
}) => {
  await world({ host: 'android' })
  await enter('/seller_shops/category/add', { side: 'seller' })
  await fill(page, '分类名称', '山货')
  await page.route('**/storeCategory/add', expired, { times: 1 })
  await tap(page, '保存')
  // Both waits in this part are registered before the tap that causes the request. Awaiting
  // `switched` makes sure that the second save starts after the shop has been requested with the
  // renewed login.
  const switched = page.waitForRequest('**/shop/**/store/detail')
  await tapInOtherApp(page, '允许')
  await switched
  const saved = page.waitForRequest('**/storeCategory/add')
  await tap(page, '保存')
  expect((await saved).url()).toContain('/shop/')

  await page.goto('/seller_shops/info/index')
  await expectText(page, '个人入驻')
  // The buyers’ backend does not return the shop.
  await page.route(/\d\/v3\/.*store\/detail/, (route) => route.fulfill({ json: { state: 255 } }))
  // The reload meets an expired login at its first request for the shop, and later requests pass.
  // As the buyers’ backend returns no shop here, the text can appear only through the sellers’
  // one.
  await page.route('**/shop/**/store/detail', expired, { times: 1 })
  await page.reload()
  await tapInOtherApp(page, '允许')
  await expectText(page, '个人入驻')
})

test('inside the maker’s host app, that app shares an ad', async ({ page, world, enter }) => {
  await world({ host: 'android' })
  await enter('/ad_active/detail?id=6821')
  await tap(page, '分享')
  await tap(page, '微信好友')
  await expect(page.getByRole('dialog').filter({ hasText: '宿主 App' })).toContainText('shareVote')
})

// The loop registers one test per page, because both pages request the shops on their own.
for (const path of ['/standard/store/bindStoreList', '/extra/graphic/store_sel_box'])
  test(`${path} requests the member’s shops after a login of the host app that does not name the member`, async ({
    page,
    world,
    hook,
  }) => {
    await world({ host: 'android' })
    const { access_token, refresh_token } = await hook<Record<string, string>>('host-login')
    const asGuest = page.waitForResponse('**/getMyBindStore*')
    await page.goto(path)
    // The guest’s response must be in before the login. What follows is then a new request and not
    // the first one.
    await asGuest
    // The pattern demands a digit after `memberId=`, so a request with an empty id does not match.
    // The login passes just the two tokens, and the page has to find out the id by itself.
    const ofMember = page.waitForRequest(/getMyBindStore.*memberId=\d/)
    const login = JSON.stringify({ access_token, refresh_token })
    await page.evaluate((text) => (window as { appToSetToken?: (text: string) => void }).appToSetToken!(text), login)
    await ofMember
  })

test.describe('a new visitor', () => {
  test.use({ hasConsented: false })
  test('inside the mini program only sees the pay page, and "back" leaves the mini program', async ({ page, hook }) => {
    await page.addInitScript(() => (window.name = '微信小程序'))
    const { access_token, refresh_token } = await hook<Record<string, string>>('host-login')
    const query = new URLSearchParams({ paySn: '1', fromQelApp: '1', access_token, refresh_token })
    // This visit puts a page outside the shop into the history, to which "back" can lead.
    await page.goto('/demo/')
    await page.goto(`/expackage/order/payCcb?${query}`)
    await expect(button(page, '立即支付')).toBeVisible()
    await page.goBack()
    await expect(page).toHaveURL(/\/demo\/$/)
  })

  test('inside the partner’s app sees the login page only after consent', async ({ page, world }) => {
    await world({ container: 'on' })
    await page.goto('/pages/cart/cart')
    await tap(page, '不同意')
    await front(page).getByText('《隐私政策》').last().tap()
    await expectPath(page, '/zizhi/index/xieyi')
    // The policy page is reloaded without consent having been given, and the login must still not
    // start by itself.
    await page.reload()
    // Gives an unwanted login time to appear.
    await page.waitForTimeout(2500)
    await page.goBack()
    // The URL must still be the cart’s, so that the user reaches the cart if WeChat opens it in another browser.
    await expect(page).toHaveURL(/\/pages\/cart\/cart$/)
    await tap(page, '同意')
    await expectPath(page, QUICK_LOGIN)
  })
  test('inside the maker’s host app sees a seller page on the seller’s side, even after an expired login', async ({
    page,
    world,
    enter,
  }) => {
    await world({ host: 'android' })
    await enter('/pages/user/user')
    // `enter` has logged the member in. Without this key the page asks for consent again, as it
    // would for a new visitor.
    await page.evaluate(() => localStorage.removeItem('osAgree'))
    await page.route('**/memberSwitchSeller', expired, { times: 1 })
    await page.goto('/seller_order/index')
    await tap(page, '同意')
    await tapInOtherApp(page, '允许')
    await expectPath(page, '/seller_order/index')
    await expectText(page, '订单号')
  })
})
