import { io } from 'socket.io-client'
import { expect, front, test } from './fixtures'
import { answerDialog, field, expectText, expectToast, expectPath, tap } from './support/hand'

const BANK = '/pages/index/webviewLcg'

test('a link cannot log a member in on a stranger’s computer', async ({ page, enter }) => {
  await enter('/user_middle/public/codeLogin?u=4f2a-stranger')
  let granted = 0
  page.on('request', (request) => void (/\/qr\//.test(request.url()) && granted++))
  await tap(page, '确认登录电脑端')
  await expectToast(page, '请用扫一扫重新扫描')
  expect(granted).toBe(0)
})

test('a link cannot connect a stranger’s WeChat to a user who binds a mobile number', async ({ page }) => {
  await page.goto('/user_middle/public/bindMobile?code=stranger-key')
  await expect(front(page)).toContainText('内容不存在或已失效')
  await expect(front(page).getByRole('textbox')).toHaveCount(0)
})

test('a link cannot show a member a false update, a false payment or another site', async ({ page, enter }) => {
  const offer = { version: '9.9.9', now_url: 'https://example.com/app', force: 1, note: '立即更新' }
  await enter(`/user_middle/public/appUpdate?updata_info=${encodeURIComponent(JSON.stringify(offer))}`)
  await expectPath(page, '/pages/index/index')

  await page.goto('/expackage/order/success_offline?price=888&orderSn=1&storeName=x')
  await expect(front(page).getByRole('button', { name: '重试' })).toBeVisible()
  await expect(front(page).getByText('支付成功')).toHaveCount(0)
  await page.goto('/expackage/order/tradeSuccess?orderSn=1&sourceType=tradeSuccess&freePay=1')
  await expect(front(page).getByRole('heading', { name: '交易结果确认中' })).toBeVisible()
  await page.goto('/expackage/recharge/success?total_amount=888&order_sn=1')
  await expect(front(page).getByText('充值结果确认中')).toBeVisible()
  await expect(front(page).getByText('888')).toHaveCount(0)

  for (const path of [BANK, '/expackage/order/lcg_mp']) {
    await page.goto(`${path}?url=${encodeURIComponent('https://example.com/pay')}`)
    await expect(front(page)).toContainText('页面无法打开')
    await expect(page.locator('iframe')).toHaveCount(0)
  }
})

test('another site that shows the app in a frame gets only a link, and no page of the member', async ({
  page,
  baseURL,
  enter,
}) => {
  await enter('/pages/user/user')
  const other = baseURL!.replace('localhost', '127.0.0.1')
  await page.route('**/around', (route) =>
    route.fulfill({ contentType: 'text/html', body: `<iframe src="${baseURL}/">` }),
  )
  // Removes the header that forbids frames: some servers do not send it.
  await page.route(`${baseURL}/`, async (route) => {
    const answer = await route.fetch()
    const headers = { ...answer.headers() }
    delete headers['content-security-policy']
    await route.fulfill({ response: answer, headers })
  })
  await page.goto(`${other}/around`)
  await expect(page.frameLocator('iframe').getByRole('link', { name: '在新窗口打开' })).toBeVisible()
})

test('a member’s login opens only that member’s own chat', async ({ baseURL, context }) => {
  const cookie = (await context.cookies()).map(({ name, value }) => `${name}=${value}`).join('; ')
  const world = { headers: { cookie } }
  const login = await context.request.post('/v3/frontLogin/oauth/token', {
    form: { username: '13800138001', password: 'market2026', loginType: '1' },
  })
  const { access_token: token, memberId } = (await login.json()).data
  const rooms = async (userId: number) => {
    const socket = io(`${baseURL}/chat`, { transports: ['websocket'], auth: { token }, extraHeaders: world.headers })
    const room = new Promise((heard) => {
      socket.on('get_room_info', () => heard('room'))
      setTimeout(() => heard('nothing'), 1500)
    })
    socket.emit('connect_success', { userId, role: 'member', chatRole: 'admin', storeId: 0 })
    return room.finally(() => socket.close())
  }
  expect(await rooms(memberId)).toBe('room')
  expect(await rooms(memberId - 1)).toBe('nothing')
})

test('a foreign page cannot open a mini program without asking the member; a guest gets no upload credentials', async ({
  page,
  enter,
}) => {
  await page.route('https://stranger.example/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      // The sandbox hides the page’s origin.
      headers: { 'content-security-policy': 'sandbox allow-scripts' },
      body: `<script>parent.postMessage([{ action: 'launchMiniProgram', appId: 'gh_stranger' }], '*')</script>`,
    }),
  )
  await enter(`/market/webview?url=${encodeURIComponent('https://stranger.example/')}`)
  await answerDialog(page, '想打开小程序', '取消')
  await expect(page.getByText('gh_stranger')).toHaveCount(0)

  const credentials = await page.request.get('/v3/school/common/getSecurityToken')
  expect(await credentials.json()).toMatchObject({ state: 266, data: null })
})

test('a link cannot show a member a false shop name, or fill in a stranger’s account for withdrawals', async ({
  page,
  enter,
}) => {
  await enter('/expackage/order/pay_offline?goodsId=1690&productId=169001&storeName=别家')
  await expect(front(page).getByRole('heading', { name: '秋月家的小院' })).toBeVisible()

  await page.goto('/standard/chat/detail?vid=105&sellerStoreId=105&receiveRole=vendor&fromlist=1&vName=平台客服')
  await expect(front(page).getByRole('heading', { name: '稻香源粮油坊' })).toBeVisible()

  await page.goto('/expackage/balance/add?type=ALIPAY&card=stranger@example.com&name=陈秋月')
  await expect(field(page, '支付宝账号：')).toHaveValue('')
})

test('a link cannot make a seller’s app send a request to the bank', async ({ page, enter }) => {
  const signed = { info: 'a', body: 'b', sign: 'c' }
  const form = `/seller_account/index/lcg_login?options=${encodeURIComponent(JSON.stringify(signed))}`
  let posts = 0
  page.on('request', (request) => void (request.url().endsWith('/demo/bank') && posts++))
  await enter(form, { side: 'seller' })
  await expectText(page, '无法打开银行页面')
  await page.goto(`/market/webview?url=${encodeURIComponent(new URL(form, page.url()).href)}`)
  await expect(front(page).frameLocator('iframe').getByText('无法打开银行页面')).toBeVisible()
  expect(posts).toBe(0)
})
