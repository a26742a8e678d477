/*
 * Follows money through refunds, payments at a shop and bank custody orders, mostly by comparing
 * what the buyer sees with the balance on the server. Many tests drop, delay or refuse a response
 * at a critical moment and then check that the app recovers without charging twice. Routes and
 * lost responses must be set up before the tap that sends the request. Hooks play the shop's part
 * in after-sale cases, and `world` chooses the starting state.
 */
import type { Page, Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  tapInDialog,
  answerDialog,
  fetchAsMember,
  button,
  fill,
  addFromAlbum,
  tapInOtherApp,
  loseResponse,
  expectToast,
  expectPath,
  tap,
} from './support/hand'

/** Waits first: "提交" ignores a tap right after one in a sheet. */
async function submit(page: Page) {
  await page.waitForTimeout(600)
  await tap(page, '提交')
}

async function openOrder(page: Page, goods: string) {
  await front(page).getByText(goods).first().tap()
  await expect(page).toHaveURL(/order\/detail/)
}

test('a buyer returns one of two pieces and gets its price back, although responses are lost', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/expackage/order/list?state=4')
  // Read before the request is made, as the final check compares the two balances rather than
  // relying on a fixed amount.
  const before = await balance(page)
  await openOrder(page, '咸鸭蛋')
  await tap(page, '申请售后')
  await tap(page, /退货退款/)
  const shown = front(page).locator('.form-row .price')
  // Cuts off the "¥" sign. This is the amount for both pieces, so after "减少" the form must show
  // half of it.
  const whole = Number((await shown.innerText()).slice(1))
  await tap(page, '减少')
  await expect(shown).toHaveText(`¥${(whole / 2).toFixed(2)}`)
  await tap(page, /^退货原因/)
  await front(page).getByRole('radio', { name: '质量问题' }).tap()
  await tap(page, '确定')
  await addFromAlbum(page, () => tap(page, /添加图片/))
  await expect(front(page).getByText('1/5')).toBeVisible()
  // Reloads, because cheap phones end the app while the camera is open.
  await page.reload()
  await expect(front(page).getByText('1/5')).toBeVisible()
  await expect(shown).toHaveText(`¥${(whole / 2).toFixed(2)}`)
  await tap(page, '返回')
  await answerDialog(page, '确定要退出编辑？', '否')
  // The server receives the request but the app never learns the result. It must still arrive at
  // the waiting state instead of inviting a second request.
  await loseResponse(page, 'apply/submit')
  await submit(page)
  await expect(page.getByText(/确定退款¥/)).toBeVisible()
  await tapInDialog(page)
  await expect(button(page, '待商家审核')).toBeVisible()

  // The shop agrees while the buyer's page is open. The tap that follows opens the progress page,
  // which now asks for the parcel number.
  await hook('after-sale', { step: 'agree' })
  await tap(page, '待商家审核')
  await expect(front(page)).toContainText('自动取消退款申请')
  await expect(button(page, '查看凭证')).toBeVisible()
  await tap(page, '填写物流单号')
  await front(page).getByPlaceholder('请填写物流单号').fill('QH20260001')
  await tap(page, /^物流公司/)
  await front(page).getByRole('searchbox').fill('青禾')
  await tap(page, /青禾\s*快递/)
  await loseResponse(page, 'deliverGoods')
  await tap(page, '提交')
  await expect(front(page)).toContainText('等待商家收货')
  await tap(page, '退货物流')
  await expect(front(page)).toContainText('QH20260001')

  // The order follows the real process: the shop receives the parcel before the money is refunded.
  await hook('after-sale', { step: 'receive' })
  await hook('after-sale', { step: 'refund' })
  await tap(page, '返回')
  await tap(page, /进度详情/)
  await expect(front(page).locator('li').first()).toContainText('退款已退回账户余额')
  // `whole` is in yuan for two pieces and the balance is in cents, so one piece is whole / 2 * 100
  // = whole * 50. For ¥25.60 that is 1280 cents. Rounding removes floating-point remainders.
  expect((await balance(page)) - before).toBe(Math.round(whole * 50))
  await tap(page, '返回')
  await tap(page, '返回')
  await expect(front(page)).toContainText('已退1件')
})

test('a buyer requests two refunds, withdraws one, and turns to the platform when the other is refused', async ({
  page,
  enter,
  hook,
}) => {
  await enter('/expackage/order/list?state=4')
  await openOrder(page, '咸鸭蛋')
  await tap(page, '申请售后')
  await tap(page, /仅退款\(/)
  await tap(page, /批量退款/)
  // Ticking this one box selects three pieces, as the text after the submission shows.
  await front(page).getByRole('checkbox').last().tap()
  await tap(page, '提交')
  await expect(front(page)).toContainText('已选3件商品')
  // No radio is tapped, so each sheet is confirmed with the choice it already offers. Waiting
  // until the radios are gone keeps the second round from acting on the first sheet.
  for (const row of [/^货物状态/, /^退款原因/]) {
    await tap(page, row)
    await expect(front(page).getByRole('radio').last()).toBeVisible()
    await tap(page, '确定')
    await expect(front(page).getByRole('radio')).toHaveCount(0)
  }
  await submit(page)
  await expect(page.getByText(/确定退款¥/)).toBeVisible()
  await tapInDialog(page)
  await tap(page, '待商家审核')
  await tap(page, '撤销售后')
  await tap(page, '确定')
  // One of the two requests has been withdrawn, and the order stays in after-sale because the
  // other is still open.
  await expect(front(page).locator('h2').first()).toHaveText('售后中')

  await hook('after-sale', { step: 'refuse' })
  await tap(page, '返回')
  await tap(page, '商家审核不通过')
  // Opens the new application just to see that it offers the types again, then goes back, since
  // this buyer turns to the platform instead.
  await tap(page, '重新申请')
  await expect(button(page, /退货退款/)).toBeVisible()
  await tap(page, '返回')
  await tap(page, '商家审核不通过')
  await tap(page, '平台介入')
  await tapInDialog(page, '我已知晓')
  // Both headings are accepted, because the platform's decision may already be in when the page is
  // read.
  await expect(front(page).locator('h2').first()).toHaveText(/等待平台审核退款|退款成功/)
})

/** Returns the buyer’s balance in cents. */
async function balance(page: Page) {
  const path = 'v3/member/front/balanceRecharge/getMemberBalance'
  // Rounding is needed because multiplying yuan by 100 isn't exact: 19.99 * 100 gives
  // 1998.9999999999998, which must count as 1999 cents.
  return Math.round((await fetchAsMember<{ balanceAvailable: number }>(page, path)).balanceAvailable * 100)
}

const SHOP = '/expackage/order/pay_offline?goodsId=1690&productId=169001&promotionId=1691&promotionType=602'

/**
 * Enters the amount, opens the coupon list behind `row` and uses the coupon called `name`. If a
 * list item wraps an article, both match, and `last` takes the inner one. The sheet is closed only
 * after the coupon shows as chosen, so callers can check the reduced price at once.
 */
async function takeCoupon(page: Page, amount: string, row: RegExp, name: string) {
  await front(page).getByLabel('金额').fill(amount)
  await tap(page, row)
  const sheet = front(page).locator('.van-popup:visible')
  await sheet.locator('li, article', { hasText: name }).last().getByRole('button', { name: '点击使用' }).tap()
  await expect(sheet.getByRole('button', { name: '已选择' })).toBeVisible()
  await sheet.getByLabel('关闭').tap()
}

test('a buyer who pays a shop with a coupon is charged once, although a try is refused and a response is lost', async ({
  page,
  enter,
  world,
}) => {
  await enter(SHOP)
  const before = await balance(page)
  await world({ delay: 300 })
  await takeCoupon(page, '68.50', /网店墟劵/, '到店满减')
  // The coupon takes 8 yuan off: 68.50 - 8.00 = 60.50. The expected return of 12.10 is a fifth of
  // the amount paid, not of the full price.
  await expect(front(page)).toContainText('实付:¥60.50')
  await expect(front(page)).toContainText('本单预估可返¥12.10')
  await front(page)
    .getByRole('radio', { name: /我的钱包/ })
    .tap()
  await expect(front(page).getByRole('radio', { name: /我的钱包/ })).toBeChecked()

  // The first request sees 0 and gets a refusal without reaching the server. The second is
  // fetched, so the server charges the buyer, and is then aborted, so the app sees only a broken
  // connection.
  let payments = 0
  await page.route(/doPay/, async (route) => {
    if (!payments++) return route.fulfill({ json: { state: 255, msg: '系统繁忙' } })
    await route.fetch()
    await route.abort()
  })
  await tap(page, '立即支付')
  const password = front(page).getByLabel('支付密码')
  await password.fill('246810')
  await tap(page, '确认支付')
  // The emptied field shows that the app has dealt with the refusal. Typing the password earlier
  // could have it wiped again.
  await expect(password).toHaveValue('')
  await password.fill('246810')
  await tap(page, '确认支付')
  // Submits once more while the payment is on its way. This must not send a third request, which
  // is why the count below has to be 2.
  await password.press('Enter')
  await expect(page).toHaveURL(/tradeSuccess/)
  // Compares both numbers at once: two requests, but a single charge of ¥60.50.
  expect([payments, before - (await balance(page))]).toEqual([2, 6050])
})

for (const between of ['a retry', 'a reload', 'refused status checks']) {
  test(`a buyer whose payment to a shop arrives late is charged once, after ${between}`, async ({ page, enter }) => {
    // Catches the next payment request and hands it over unanswered, so the test decides when it
    // fails or arrives. It works for one request and must be called before the tap that sends it.
    const request = () =>
      new Promise<Route>((resolve) => void page.route(/doPay/, (route) => resolve(route), { times: 1 }))
    async function payTwelve() {
      await front(page).getByLabel('金额').fill('12')
      const wallet = front(page).getByRole('radio', { name: /我的钱包/ })
      await wallet.tap()
      await expect(wallet).toBeChecked()
      // Repeats the tap and the typing together, because the password field exists only once the
      // tap has been accepted.
      await expect(async () => {
        await tap(page, '立即支付')
        await fill(page, '支付密码', '246810')
      }).toPass()
      await tap(page, '确认支付')
    }
    await enter(SHOP)
    const before = await balance(page)
    const first = request()
    await payTwelve()
    const late = await first
    // The app sees a failed payment, and the server hasn't received anything yet. The request is
    // kept so that it can be delivered later.
    await late.abort()
    await expect(page.getByText('支付失败,请重试～')).toBeVisible()
    if (between === 'refused status checks') {
      const busy = '请求过于频繁'
      // While status checks are refused, the app can't know whether the first payment went
      // through.
      await page.route(/payInfo/, (route) => route.fulfill({ json: { state: 255, msg: busy } }))
      const pay = button(page, '确认支付')
      for (let tries = 0; tries < 2; tries++) {
        await pay.tap()
        // Waits for the button to vanish before waiting for it to return. Otherwise the second
        // check could pass on the old screen, before the app has reacted to the tap.
        await expect(button(page, '立即支付')).toHaveCount(0)
        await expect(button(page, '立即支付')).toBeVisible()
        await expectToast(page, busy)
      }
      // Status checks must be answered again, or the next attempt couldn't get as far as a
      // payment.
      await page.unroute(/payInfo/)
    }
    const second = request()
    // After a reload the amount, wallet and password have to be entered again. In the other cases
    // the password sheet is still open and one tap is enough.
    if (between === 'a reload') {
      await page.reload()
      await payTwelve()
    } else await tap(page, '确认支付')
    const again = await second
    // Delivers the first payment now, while the second is still held, and then lets the second go.
    // The server receives both, yet the balance may fall by 12 yuan only, which is 1200 cents.
    await page.request.fetch(late.request())
    await again.continue()
    await expect(page).toHaveURL(/tradeSuccess/)
    expect(before - (await balance(page))).toBe(1200)
  })
}

test('a buyer whose order at a shop has expired can scan the shop’s code again and pay', async ({
  page,
  enter,
  hook,
}) => {
  await enter(SHOP)
  await front(page).getByLabel('金额').fill('12')
  await expect(front(page).getByRole('radio', { name: '微信支付' })).toBeChecked()
  await tap(page, '立即支付')
  await expect(page.locator('.demo-pay')).toBeVisible()
  // The order expires after the payment has been opened. On reload the app must notice this and
  // leave for the order list, and opening the shop's link again must offer a fresh payment.
  await hook('expire')
  await page.reload()
  await expectToast(page, '订单已关闭，无法继续支付')
  await expectPath(page, '/expackage/order/list')
  await page.goto(SHOP)
  await expect(button(page, '立即支付')).toBeVisible()
})

test('a buyer whose coupon covers the whole amount pays the shop nothing', async ({ page, enter }) => {
  await enter(SHOP)
  await takeCoupon(page, '9.9', /平台墟劵/, '十元内免单')
  // The comma after the zero matters: without it an amount such as ¥0.50 would match as well.
  await expect(front(page)).toContainText('实付:¥0，')
  await tap(page, '立即支付')
  await expect(page).toHaveURL(/tradeSuccess/)
})

test('a buyer pays a bank custody order in the mini program; login tokens in a pasted link are ignored', async ({
  page,
  enter,
  world,
}) => {
  await world({ state: 'two-orders-to-pay,bank-custody' })
  await enter('/expackage/order/list')
  await page.goto('/expackage/order/payCcb?paySn=1&access_token=foreign&refresh_token=foreign')
  // Waits until the app has handled the link before looking for traces of its tokens in the
  // storage, the history state and the address.
  await expect(button(page, '错误！请点击关闭后重试！')).toBeVisible()
  expect(await page.evaluate(() => JSON.stringify([localStorage, history.state, location.href]))).not.toContain(
    'foreign',
  )

  // The list still shows the buyer's own order, so the pasted tokens haven't replaced the login.
  await page.goto('/expackage/order/list')
  await tap(page, '立即支付')
  await expect(front(page)).toContainText('选择支付方式')
  const mini = page.frameLocator('iframe')
  // Retries, because "立即支付" ignores a tap right after one on the previous page.
  await expect(async () => {
    await button(page, '立即支付').tap({ timeout: 1000 })
    await expect(page.locator('iframe')).toBeVisible({ timeout: 1000 })
  }).toPass()
  await expect(mini.getByText(/订单编号 \d+/)).toBeVisible()
  await mini.getByRole('button', { name: '立即支付' }).tap()
  await mini.getByRole('button', { name: '支付', exact: true }).tap()
  await mini.getByRole('button', { name: '支付成功，返回App' }).tap()
  await expect(page).toHaveURL(/tradeSuccess/)
})

test("a buyer pays an order on UnionPay's page, which leads back to the order list", async ({ page, enter, world }) => {
  await world({ state: 'two-orders-to-pay,bank-custody' })
  await enter('/expackage/order/list')
  await front(page).getByRole('button', { name: '立即支付' }).first().tap()
  await front(page)
    .getByRole('radio', { name: /银联支付/ })
    .tap()
  await expect(async () => {
    await button(page, '立即支付').tap({ timeout: 1000 })
    await expect(page).toHaveURL(/webviewYinLian/, { timeout: 1000 })
  }).toPass()
  const bank = page.frameLocator('iframe')
  await bank.getByRole('link', { name: '确认支付' }).tap()
  await bank.getByRole('link', { name: '返回商家' }).tap()
  await expect(page).toHaveURL(/order\/list\?udateStatus=1/)
  // Of the two unpaid orders, just the other one still offers the button.
  await expect(front(page).getByRole('button', { name: '立即支付' })).toHaveCount(1)
})

test("a buyer confirms the receipt of a bank custody order on the bank's page", async ({ page, enter, world }) => {
  await world({ state: 'bank-custody' })
  await enter('/expackage/order/list?state=4')
  await openOrder(page, '咸鸭蛋')
  await tap(page, '确认收货')
  const bank = page.frameLocator('iframe')
  await bank.getByRole('link', { name: '确认' }).tap()
  await bank.getByRole('link', { name: '返回商家' }).tap()
  await expect(page).toHaveURL(/order\/detail\?udateStatus=1/)
  await expect(button(page, '确认收货')).toHaveCount(0)
  await expect(button(page, /评价/)).toBeVisible()
})

test('a buyer confirms the receipt in a separate tab if the bank’s page cannot be shown in a frame', async ({
  page,
  context,
  enter,
  world,
}) => {
  await world({ state: 'bank-custody' })
  await enter('/expackage/order/list?state=4')
  await openOrder(page, '咸鸭蛋')
  // Without its native shell, the app behaves as in a browser.
  await page.evaluate(() => delete window.appShell)
  // The same address behaves differently by place: inside a frame the header makes the browser
  // refuse to show it, while in a tab of its own the request goes through unchanged.
  await page.route('**/demo/bank', (route) =>
    route.request().frame().parentFrame()
      ? route.fulfill({ headers: { 'x-frame-options': 'DENY' } })
      : route.continue(),
  )
  await tap(page, '确认收货')
  // Starts listening before the tap, since the new tab could otherwise open unnoticed.
  const opened = context.waitForEvent('page')
  await tap(page, '用浏览器打开')
  const bank = await opened
  await bank.getByRole('link', { name: '确认' }).tap()
  await bank.getByRole('link', { name: '返回商家' }).tap()
  await expect(bank).toHaveURL(/order\/detail\?udateStatus=1/)
  await expect(button(bank, /评价/)).toBeVisible()
  // The receipt was confirmed in the other tab, so the first one must fetch the order's state
  // again instead of showing what it remembered.
  await page.goBack()
  await expect(button(page, '确认收货')).toHaveCount(0)
})

test('a buyer who cancelled a WeChat payment to a shop can tap again and pay', async ({ page, enter }) => {
  await enter(SHOP)
  await front(page).getByLabel('金额').fill('12')
  await expect(front(page).getByRole('radio', { name: /微信支付/ })).toBeChecked()
  const wechat = page.locator('.demo-pay')
  await tap(page, '立即支付')
  // Closes the payment without paying. The failure message must leave the form usable, so that the
  // second tap opens the payment again.
  await tapInOtherApp(page, '关闭')
  await expect(page.getByText('支付失败,请重试～')).toBeVisible()
  await tap(page, '立即支付')
  await wechat.getByRole('button').first().tap()
  await expect(page).toHaveURL(/tradeSuccess/)
})
