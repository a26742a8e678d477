import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  answerDialog,
  button,
  fill,
  loseResponse,
  payFromBalance,
  expectToast,
  expectPath,
  logIn,
  tap,
} from './support/hand'
import { swipeLeft } from './support/swipe'

const CODE = '246810'

const rows = (page: Page) => front(page).locator('.rows article:has(.buttons)')

test('a member without a pay password is led from the cashier to set it, and can then pay', async ({
  page,
  world,
  enter,
}) => {
  await world({ state: 'no-pay-password' })
  await enter('/expackage/order/list?state=1')
  await tap(page, '立即支付')
  await expectPath(page, '/expackage/order/pay')
  await front(page).getByText('余额支付').tap()
  await answerDialog(page, '未设置支付密码', '立即设置')

  await expect(front(page).getByText('您已绑定手机号138****8000')).toBeVisible()
  await tap(page, '获取验证码')
  await expect(button(page, /s后重新获取/)).toBeVisible()
  await fill(page, '短信验证码', CODE)
  await fill(page, '新密码', 'qiu135790')
  await fill(page, '确认密码', 'qiu13579')
  await tap(page, '确定')
  await expect(front(page).getByRole('alert')).toHaveText('密码确认不一致')
  await fill(page, '确认密码', 'qiu135790')
  await tap(page, '确定')

  await expectPath(page, '/expackage/order/pay')
  await payFromBalance(page, 'qiu135790')
  await expectPath(page, '/expackage/order/tradeSuccess')
})

test('a member can take over the mobile number of another account, and log in with it', async ({ page, enter }) => {
  await enter('/user_middle/set/set')
  await tap(page, '账号安全')
  await tap(page, /^修改手机号/)
  await fill(page, '短信验证码', CODE)
  await tap(page, '确定')
  await fill(page, '手机号', '13800138002')
  await tap(page, '获取验证码')
  await fill(page, '短信验证码', CODE)
  await tap(page, '确定')
  await answerDialog(page, '该手机号已绑定其他账号')
  await expectPath(page, '/expackage/account/account')
  await expect(button(page, /^修改手机号/)).toContainText('138****8002')

  await page.goBack()
  await tap(page, '退出登录')
  await answerDialog(page, '确定要退出登录吗?')
  await tap(page, '密码登录')
  await logIn(page, '13800138002')
  await expect.poll(() => page.evaluate(() => localStorage.userInfo)).toContain('陈秋月')
})

test('a member’s new mobile number and pay password take effect although the responses are lost', async ({
  page,
  world,
  enter,
}) => {
  await world({ state: 'no-pay-password' })
  await enter('/expackage/account/account')
  await tap(page, /^修改手机号/)
  await fill(page, '短信验证码', CODE)
  await tap(page, '确定')
  await fill(page, '手机号', '13988887777')
  await fill(page, '短信验证码', CODE)
  await loseResponse(page, '*editMobile*')
  await tap(page, '确定')
  await expectPath(page, '/expackage/account/account')
  await expect(button(page, /^修改手机号/)).toContainText('139****7777')

  await tap(page, '设置支付密码')
  await fill(page, '短信验证码', CODE)
  await fill(page, '新密码', 'qiu135790')
  await fill(page, '确认密码', 'qiu135790')
  await loseResponse(page, '*addPayPwd*')
  await tap(page, '确定')
  await expectPath(page, '/expackage/account/account')
  await expect(button(page, '修改支付密码')).toBeVisible()

  await tap(page, '修改支付密码')
  await fill(page, '旧密码', 'qiu135790')
  await fill(page, '新密码', 'qiu246800')
  await loseResponse(page, '*editPayPwd*')
  await tap(page, '确定')
  await answerDialog(page, '新密码可能已经生效')
  await tap(page, '确定')
  await answerDialog(page, '新密码可能已经生效')
})

test('a member who deletes the account sees that it worked although the response is lost', async ({ page, enter }) => {
  await enter('/expackage/account/account', { mobile: '13800138003' })
  await loseResponse(page, '*login/remove')
  await tap(page, '注销账号')
  await answerDialog(page, '确定注销', '确定')
  await answerDialog(page, '注销成功')
  await expectPath(page, '/user_middle/public/loginMobile')
})

test('a member who left the photo album without choosing an avatar can open it again', async ({ page, enter }) => {
  await enter('/user_middle/user/info')
  const openAlbum = async () => {
    const album = page.waitForEvent('filechooser')
    await tap(page, /头像/)
    await page.getByText('从相册选择').tap()
    return album
  }
  // Chooses nothing the first time. Older phones send no event for that.
  await openAlbum()
  await (await openAlbum()).setFiles('public/icons/192.png')
  await expectToast(page, /成功/)
})

test('a member without a mobile number can bind one in the personal data', async ({ page, world, enter }) => {
  await world({ state: 'no-mobile' })
  await enter('/user_middle/user/info')
  await tap(page, /^手机号/)
  await fill(page, '手机号', '13988887777')
  await fill(page, '短信验证码', CODE)
  await tap(page, '确认绑定')
  await expectPath(page, '/user_middle/user/info')
  await expect(button(page, /^手机号/)).toContainText('139****7777')
})

test('a member’s nickname keeps its special characters; the ID number is never in the URL or in storage', async ({
  page,
  enter,
}) => {
  await enter('/user_middle/user/info')
  await tap(page, /昵称/)
  await fill(page, '昵称', '100%甜&a=%41')
  await tap(page, '保存')
  await expectPath(page, '/user_middle/user/info')
  await tap(page, /昵称/)
  // The URL changes a moment after the page.
  await expect(page).toHaveURL(/changeInfo/)
  await page.reload()
  await expect(front(page).getByLabel('昵称')).toHaveValue('100%甜&a=%41')
  await page.goBack()

  await tap(page, /^身份证号/)
  await fill(page, '身份证号', '33252819860915002X')
  await tap(page, '保存')
  await tap(page, /332528\*{8}002X/)
  await expect(front(page).getByLabel('身份证号')).toHaveValue('33252819860915002X')
  expect(
    await page.evaluate(() => JSON.stringify([location, history.state, localStorage, sessionStorage])),
  ).not.toContain('0915002X')
})

test('a member deletes one entry of the browsing history, then clears it, and the count on "我的" drops to 0', async ({
  page,
  enter,
}) => {
  await enter('/pages/user/user')
  await tap(page, /25\s*我的足迹/)
  await expect(rows(page)).toHaveCount(10)
  const name = await rows(page).nth(1).getByRole('heading').innerText()
  await swipeLeft(rows(page).nth(1))
  await rows(page).nth(1).getByRole('button', { name: '删除' }).tap()
  await expect(rows(page).filter({ hasText: name })).toHaveCount(0)
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded()
    await expect(rows(page)).toHaveCount(24, { timeout: 500 })
  }).toPass()

  await tap(page, '清空')
  await answerDialog(page, '确定清空浏览记录吗？')
  await expect(button(page, '马上去逛逛')).toBeVisible()
  await page.goBack()
  await expect(button(page, /(^|\D)0\s*我的足迹/)).toBeVisible()
})

test('the order counts on "我的" are up to date when the member returns from the category tab', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/pages/user/user')
  await expect(button(page, /5\s*待发货/)).toBeVisible()
  await page.getByRole('navigation').getByText('分类').tap()
  await expectPath(page, '/pages/category/category')
  await hook('ship')
  await page.getByRole('navigation').getByText('我的').tap()
  await expect(button(page, /8\s*待收货/)).toBeVisible()
})

test('an Android user gets an error for a missing or badly signed update, and can install a valid one', async ({
  page,
  context,
  baseURL,
  enter,
  hook,
}) => {
  await context.addCookies([{ name: 'demo-system', value: 'android', url: baseURL }])
  async function update() {
    await enter('/pages/index/index')
    // The opening picture (开屏图) covers the update dialog.
    await tap(page, '关闭')
    await tap(page, '立即更新')
  }
  await hook('update', { variant: 'missing' })
  await update()
  await expectToast(page, '下载出错')

  await hook('update', { variant: 'badly-signed' })
  await update()
  await answerDialog(page, '安装更新文件失败[-1]')
  await expect(button(page, '立即更新')).toBeVisible()

  await hook('update', { variant: 'forced' })
  await update()
  await answerDialog(page, '更新完成,请重启APP！')
  await expectPath(page, '/pages/index/index')
  expect(await page.evaluate(() => localStorage.appVersion)).toContain('1.0.1')
})

test('a seller can close the dialog of a forced update after its download has failed', async ({
  page,
  context,
  baseURL,
  enter,
  hook,
}) => {
  await context.addCookies([{ name: 'demo-system', value: 'android', url: baseURL }])
  await context.route('**/updates/*', (route) => route.fulfill({ status: 404 }))
  await hook('update', { variant: 'forced' })
  await enter('/seller_pages/index/index', { side: 'seller' })
  await expect(button(page, '确定')).toBeVisible()
  await expect(button(page, '关闭')).toBeHidden()
  await tap(page, '确定')
  await expectToast(page, '下载出错')
  await tap(page, '关闭')
  await expectPath(page, '/seller_pages/index/index')
})

test.describe('a member who starts the app from a push message', () => {
  test.use({ hasConsented: false })
  test('sees its page, and "back" leads to the home tab, also if a guide was loading', async ({ page, enter }) => {
    await enter('/pages/user/user')
    await page.addInitScript(() => {
      const payload = { event: 'page', type: 'memberMsg', data: { type: 'balance_change', receiveId: 1 } }
      const onPushMessage = (handler: (message: object) => void) => handler({ data: { payload }, opened: true })
      Object.assign(window, { appShell: { push: { onPushMessage } } })
    })
    await page.goto('/')
    await expectPath(page, '/expackage/balance/list')
    await page.goBack()
    await expectPath(page, '/pages/index/index')

    await page.evaluate(() => localStorage.removeItem('appGuide'))
    let answer = () => {}
    const isOpen = new Promise<void>((resolve) => (answer = resolve))
    await page.route('**/getSettings?names=app_guide_page', async (route) => {
      await isOpen
      await route.fulfill({ json: { state: 200, data: [null] } })
    })
    await page.goto('/')
    await expectPath(page, '/expackage/balance/list')
    const answered = page.waitForResponse('**/getSettings?names=app_guide_page')
    answer()
    await (await answered).finished()
    await page.goBack()
    await expectPath(page, '/pages/index/index')
  })
})
