import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { renderSVG } from 'uqr'
import { expect, front, test } from './fixtures'
import {
  answerDialog,
  button,
  field,
  fill,
  loseResponse,
  expectText,
  expectToast,
  expectPath,
  tap,
} from './support/hand'

const HOME = '/seller_pages/index/index'

const figure = (page: Page, label: string) => front(page).locator('.ui-figures > *', { hasText: label }).locator('b')
const keys = (page: Page) => page.evaluate(() => Object.keys(localStorage))

test('a seller sees a newly paid order, and logging out removes all the shop’s data from the phone', async ({
  page,
  enter,
}) => {
  await enter('/pages/user/user')
  await front(page).getByText('切换').tap()
  await expect(figure(page, '待发货订单')).toHaveText(/^[1-9]/)
  await expect(button(page, /消息中心/)).toHaveText(/\d/)
  const places = [figure(page, '待发货订单'), figure(page, '支付订单数'), button(page, /消息中心/)]
  const before = await Promise.all(places.map(async (place) => Number(await place.innerText())))

  // A buyer pays an order of this shop that was still unpaid.
  const post = async (path: string, form: Record<string, string>, token = '') =>
    (await (await page.request.post(`/v3/${path}`, { form, headers: { authorization: `Bearer ${token}` } })).json())
      .data
  const buyer = await post('frontLogin/oauth/token', {
    username: '13700001901',
    password: 'market2026',
    loginType: '1',
  })
  const headers = { authorization: `Bearer ${buyer.access_token}` }
  const open = await page.request.get('/v3/business/front/orderInfo/list?orderState=10', { headers })
  const [{ paySn, orderSn }] = (await open.json()).data.list
  await post('business/front/orderPay/doPay', { paySn, payMethod: 'balance', payPwd: '246810' }, buyer.access_token)

  await tap(page, '首页')
  for (const [at, place] of places.entries()) await expect(place).toHaveText(String(before[at] + 1))
  await tap(page, /消息中心/)
  // The backend marks the message as read only after the seller has gone back.
  await page.route('**/msg/read', (route) => setTimeout(() => void route.continue(), 1500), { times: 1 })
  await tap(page, new RegExp(orderSn))
  await expect(page).toHaveURL(new RegExp(`/seller_order/detail\\?orderSn=${orderSn}`))
  await page.goBack()
  await tap(page, '返回')
  await expect(button(page, /消息中心/)).toHaveText(String(before[2]))
  await tap(page, /消息中心/)
  await tap(page, '一键已读')
  await expectToast(page, '已标记为已读')
  await expect(front(page).locator('.message [data-tone=brand]')).toHaveCount(0)
  await tap(page, '返回')
  // The menu button is in the place of the back arrow, where a quick second tap would be ignored.
  await page.waitForTimeout(500)

  await expect.poll(() => keys(page)).toContain('LCGUSERSTRS')
  await page.route('**/sellerLogin/oauth/logout', (route) => route.abort())
  await tap(page, '网店菜单')
  await tap(page, '退出登录')
  await page.getByRole('button', { name: '确定' }).tap()
  await expectPath(page, '/user_middle/public/loginMobile')
  expect((await keys(page)).filter((key) => /^(LCG|SELLER_|STORE_STATUS|USER_)/.test(key))).toEqual([])

  await fill(page, '手机号', '13900000114')
  await fill(page, '短信验证码', '246810')
  await field(page, '同意协议').tap()
  await front(page).locator('[type=submit]').tap()
  await expectPath(page, '/pages/user/user')
  await front(page).getByText('切换').tap()
  await expect(front(page).getByRole('heading', { name: '松阳助农联合馆' })).toBeVisible()
  await expect(button(page, '单位会员')).toBeVisible()
  await expect(front(page).getByText(/秋月|客服|待发货订单|网店评分/)).toHaveCount(0)
})

test('a seller closes the message about the bank’s approval, and sees the figures of a chosen day', async ({
  page,
  enter,
  hook,
}) => {
  await hook('lcg', { userSts: 0, popState: 1 })
  await enter(HOME, { side: 'seller' })
  await tap(page, '确定')
  await expect(front(page).getByText('恭喜您！')).toBeHidden()
  await tap(page, /按日期查看$/)
  await tap(page, /^\d{4}-\d\d-\d\d/)
  await front(page).locator('.van-calendar__confirm').tap()
  await expect(front(page).locator('time')).toHaveText(/^(\d{4}\/\d\d\/\d\d) - \1$/)
  await tap(page, '网店菜单')
  await tap(page, '切换至用户')
  await expectPath(page, '/pages/index/index')
})

test('if a host app opened a page, "back" returns the seller to that app, also after a lost response', async ({
  page,
  world,
  enter,
}) => {
  await world({ host: 'android' })
  async function backToHost() {
    await page.goBack()
    await expect(page.locator('.demo-pay')).toContainText('closeWebView')
  }
  await enter('/expackage/address/list')
  await expectText(page, '古市镇')
  await backToHost()

  await loseResponse(page, 'login/memberSwitchSeller')
  await page.goto('/seller_order/index')
  await answerDialog(page, '无法回到店铺', '重试')
  await expectText(page, '待发货')
  await backToHost()
})

test.describe('on Android', () => {
  test.use({
    userAgent: 'Mozilla/5.0 (Linux; Android 10; HarmonyOS; ELS-AN10) AppleWebKit/537.36 Chrome/120.0.0.0 Mobile',
  })

  async function scan(page: Page, text: string) {
    const buffer = await sharp(Buffer.from(renderSVG(text, { border: 4 })))
      .png()
      .toBuffer()
    await tap(page, '订单核销')
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '相册' }).tap()
    await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer })
  }

  test('a seller can scan a buyer’s booking code (核销码), but no other code', async ({ page, enter }) => {
    await enter(HOME, { side: 'seller' })
    await Promise.all([scan(page, '/expackage/order/detail?orderSn=1'), page.getByText('非合格的订单核销码').waitFor()])
    await scan(page, '/seller_order/detail?orderSn=2026001&onlyOwner=1')
    await expect(page).toHaveURL(/\/seller_order\/detail\?orderSn=2026001&onlyOwner=1$/)
  })
})

test('a merchant registers, resets the password, and logs in on a phone where another seller was logged in', async ({
  page,
  enter,
  world,
}) => {
  const submit = () => front(page).locator('[type=submit]').tap()
  await world({ captcha: 'any' })
  await enter('/seller_pages/public/register', { mobile: 'guest' })
  const form = {
    商户账号: 'chunlan',
    手机号: '13700009999',
    验证码: '1234',
    短信验证码: '246810',
    设置密码: 'a',
    确认密码: 'a',
  }
  for (const [label, text] of Object.entries(form)) await fill(page, label, text)
  await submit()
  await expectToast(page, '商户账号格式不对')
  await fill(page, '商户账号', 'chunlan88')
  await field(page, '同意协议').tap()
  await submit()
  await expect(front(page).getByText('账号已注册成功')).toBeVisible()

  await enter('/seller_pages/public/forgetPwd', { mobile: 'guest' })
  await fill(page, '手机号', form.手机号)
  await fill(page, '短信验证码', '246810')
  await fill(page, '新密码', 'tea2026')
  await submit()
  await expectToast(page, '密码已重置')

  await enter('/seller_pages/public/login', { side: 'seller' })
  await page.evaluate(() => localStorage.setItem('LCG', '{"storeId":113}'))
  await page.reload()
  await fill(page, '账号或手机号', 'chunlan88')
  await fill(page, '密码', 'tea2026')
  await fill(page, '图形验证码', '1234')
  await submit()
  await expectToast(page, '请同意用户隐私政策!')
  await field(page, '同意协议').tap()
  await submit()
  await expect(front(page).getByText('账号已注册成功')).toBeVisible()
  expect(await keys(page)).not.toContain('LCG')

  for (const way of ['login', 'loginMobile']) {
    await enter(`/seller_pages/public/${way}`, { mobile: 'guest' })
    const owner =
      way === 'login'
        ? { 账号或手机号: '13900000102', 密码: 'market2026', 图形验证码: '1234' }
        : { 手机号: '13900000102', 短信验证码: '246810' }
    for (const [label, text] of Object.entries(owner)) await fill(page, label, text)
    await field(page, '同意协议').tap()
    await submit()
    await expectPath(page, '/pages/index/index')
    expect(await keys(page)).toEqual(expect.arrayContaining(['USER_ACCESS_TOKEN', 'goodsUpStoreList']))
  }
})
