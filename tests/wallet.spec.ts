/*
 * Moves money in and out of members' wallets and checks the balance, the records and the messages
 * after each move. Most tests enter at the wallet, choose an account, and file a withdrawal
 * through the helpers below; payment and consent happen in the simulated other app. Several tests
 * cut off a response or a list, to show what the member sees when the backend has acted but the
 * phone does not know it. The last tests do the same for coins and red packets, which run out with
 * time. Amounts depend on the order of the steps, since each balance follows from the moves before
 * it.
 */
import type { Page, Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  answerDialog,
  button,
  fill,
  tapInOtherApp,
  loseResponse,
  openTab,
  expectText,
  expectToast,
  expectPath,
  tap,
} from './support/hand'

const WALLET = '/expackage/balance/balance'

const balance = (page: Page) => front(page).locator('.head strong')

/**
 * Waits for the path as well, so that the next step cannot act on the page being left.
 */
async function backTo(page: Page, path: string) {
  await tap(page, '返回')
  await expectPath(page, path)
}

/**
 * Needs a chosen account. Returns right after Enter without waiting for a result, so that callers
 * can expect success, a refusal or a question.
 */
async function withdraw(page: Page, amount: string, password = '246810') {
  await front(page).getByLabel('提现金额').fill(amount)
  await tap(page, '申请提现')
  await front(page).getByLabel('平台支付密码').fill(password)
  await front(page).getByLabel('平台支付密码').press('Enter')
}

/**
 * The pattern must fit exactly one account, since a tap on several matches is an error.
 */
async function chooseAccount(page: Page, name: RegExp) {
  await front(page).getByRole('radio', { name }).tap()
  await tap(page, '确定')
}

test('a member pays a cancelled recharge later, and gets the money of a refused withdrawal back', async ({
  page,
  enter,
  hook,
}) => {
  await test.step('a cancelled recharge is paid later', async () => {
    await enter('/pages/user/user', { mobile: '13800138001' })
    await tap(page, /我的钱包/)
    await tap(page, '充值')
    await tap(page, '确认充值')
    await expectToast(page, '请设置充值金额')
    await tap(page, '100元')
    await front(page).getByRole('radio', { name: '支付宝' }).tap()
    await tap(page, '确认充值')
    await tapInOtherApp(page, '关闭')
    await expectToast(page, '充值失败,请重试～')
    // Alipay was chosen for the failed attempt, but the form stands on WeChat again.
    await expect(front(page).getByRole('radio', { name: '微信支付' })).toBeChecked()

    await backTo(page, WALLET)
    await tap(page, /充值明细/)
    await tap(page, /待支付/)
    await tap(page, '继续充值')
    await tap(page, '确认充值')
    await tapInOtherApp(page, '支付')
    await expectText(page, '交易流水号')
    await expect(button(page, '继续充值')).toBeHidden()
    await backTo(page, '/expackage/recharge/list')
    await expect(button(page, /充值成功.*\+100\.00/)).toBeVisible()
    await backTo(page, WALLET)
    // The recharge of 100 counts once, although it took two attempts: 200 + 100 = 300.
    await expect(balance(page)).toHaveText('300.00')
  })

  await test.step('the member withdraws to a new Alipay account', async () => {
    await tap(page, '提现')
    await tap(page, /请选择提现账号/)
    await tap(page, /添加支付宝账户/)
    await tapInOtherApp(page, '拒绝')
    await expectToast(page, '授权失败！')
    await tap(page, /添加支付宝账户/)
    await tapInOtherApp(page, '允许')
    await expectText(page, '费率:0.6%')
    await withdraw(page, '250', '000000')
    await expectToast(page, '支付密码错误')
    // After a wrong password the prompt stays open, so only the password is typed again, not the
    // amount.
    await front(page).getByLabel('平台支付密码').fill('246810')
    await front(page).getByLabel('平台支付密码').press('Enter')
    await expectPath(page, '/expackage/balance/outputList')
    // The fee is 0.6% of 250, which is 1.50, so 248.50 is paid out. The balance still falls by the
    // full 250, from 300 to 50.
    await expectText(page, '248.50')
    await backTo(page, WALLET)
    await expect(balance(page)).toHaveText('50.00')
  })

  await test.step('the withdrawal is refused, and the money comes back', async () => {
    await hook('withdrawal', { failReason: '姓名与账号不符' })
    await tap(page, /提现记录/)
    await openTab(page, '提现失败')
    await expectText(page, '姓名与账号不符')
    await backTo(page, WALLET)
    // The whole 250 returns, including the fee: 50 + 250 = 300.
    await expect(balance(page)).toHaveText('300.00')
    await tap(page, /余额明细/)
    // Newest first: the returned money, the withdrawal, the recharge. The exact list also shows
    // that neither the cancelled payment nor the wrong password left an entry.
    await expect(front(page).locator('.money-row b')).toHaveText(['+¥250.00', '¥250.00', '+¥100.00'])
    await backTo(page, WALLET)
    await backTo(page, '/pages/user/user')
    await expect(button(page, /我的钱包/)).toContainText('300')
  })
})

test('a member withdraws to WeChat, closes the confirmation there, and accepts the money later', async ({
  page,
  enter,
}) => {
  await enter(WALLET, { mobile: '13800138001' })
  await tap(page, '提现')
  await tap(page, /请选择提现账号/)
  await tap(page, /添加微信账户/)
  await tapInOtherApp(page, '允许')
  await chooseAccount(page, /demo-openid/)
  await withdraw(page, '100')
  await expectPath(page, '/expackage/balance/outputList')
  // Closing the confirmation does not undo the withdrawal. It stays in the records with a button
  // to accept the money.
  await tapInOtherApp(page, '关闭')
  await openTab(page, '提现成功')
  // Presses a key: a tap while the tabs are still sliding would scroll them further.
  await expect(button(page, '确认收款')).toBeInViewport({ ratio: 1 })
  await button(page, '确认收款').press('Enter')
  await tapInOtherApp(page, '确认收款')
  await expect(button(page, '确认收款')).toBeHidden()
  await front(page).getByText('提现单号').tap()
  await expectText(page, '完成时间')
})

test('a member’s withdrawal whose response is lost is not repeated without asking, even after a reload', async ({
  page,
  enter,
}) => {
  let filed = 0
  await page.route('**/applyWithdraw', async (route) => {
    filed += 1
    // The backend receives the request and files the withdrawal; only then is the response
    // dropped. The page sees a failure although the money has moved.
    await route.fetch()
    await route.abort()
  })
  async function apply() {
    await tap(page, /请选择提现账号/)
    await chooseAccount(page, /支付宝/)
    await withdraw(page, '20')
  }
  await enter(WALLET, { mobile: '13800138003' })
  await tap(page, '提现')
  // The withdrawal records fail to load, so a member who opens them has not seen the first withdrawal.
  await page.route('**/cash/log/list*', (route) => route.abort())
  await apply()
  await expect(page.getByRole('alertdialog')).toContainText('请在「提现记录」中查看')
  await expect(front(page).getByLabel('平台支付密码')).toBeHidden()
  await page.reload()
  // The reload has emptied the page's memory, yet the member must be asked before a second request
  // goes out.
  await apply()
  await answerDialog(page, '避免重复提现', '查看记录')
  await expectPath(page, '/expackage/balance/outputList')
  await button(page, '重试').waitFor()
  // Imitates leaving the browser and coming back. `configurable` lets the second round redefine
  // the property. The records are still unreadable, so this return must not make the page forget
  // the open question.
  await page.evaluate(() => {
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
  await page.goBack()
  // Now the records can be read, and the dialog can say that the former withdrawal was submitted.
  await page.unroute('**/cash/log/list*')
  await withdraw(page, '20')
  await answerDialog(page, '上一笔已提交，是否再提交一笔？', '取消')
  // Neither the question after the reload nor the cancelled one has sent anything.
  expect(filed).toBe(1)

  await withdraw(page, '20')
  await answerDialog(page, '上一笔已提交，是否再提交一笔？')
  // The route still drops the response of this second request, but success is reported all the
  // same.
  await expectToast(page, '提现申请已提交')
  await expectText(page, '提现单号')
  expect(filed).toBe(2)
})

test('a member who leaves during a withdrawal sees its result, although the response is lost', async ({
  page,
  enter,
}) => {
  await enter(WALLET, { mobile: '13800138003' })
  await tap(page, '提现')
  await tap(page, /请选择提现账号/)
  await chooseAccount(page, /支付宝/)
  // Hands the request to the test and leaves it unanswered, so the test decides when the backend
  // gets it. Registered before the withdrawal, or the request would slip through.
  const filed = new Promise<Route>((resolve) => void page.route('**/applyWithdraw', resolve, { times: 1 }))
  await withdraw(page, '20')
  const request = await filed
  // The first "back" only closes the password prompt; the second leaves the page.
  await page.goBack()
  await expect(front(page).getByLabel('平台支付密码')).toBeHidden()
  await page.goBack()
  await expectPath(page, WALLET)
  // The withdrawal reaches the backend only now, when the member is already in the wallet: 200 -
  // 20 = 180.
  await request.fetch()
  await request.abort()
  await expect(balance(page)).toHaveText('180.00')
  await expectToast(page, '提现申请已提交')
})

test('a member who opens the withdrawal page by its URL sees the balance, but must wait for the fee to load', async ({
  page,
  enter,
}) => {
  await page.route('**/getSettings?names=min_withdraw*', (route) => route.abort())
  await enter('/expackage/balance/outputDo?withdraw_alipay_is_enable=1', { mobile: '13800138003' })
  // The first digit must not be 0, so an unloaded balance shown as zero does not pass.
  await expectText(page, /可用余额\(元\):[1-9]/)
  await tap(page, /请选择提现账号/)
  await chooseAccount(page, /支付宝/)
  await fill(page, '提现金额', '20')
  await tap(page, '申请提现')
  await expectToast(page, '暂时无法获取手续费')
  await page.unroute('**/getSettings?names=min_withdraw*')
  // The same tap succeeds without a reload, so the fee is requested again, and the amount and
  // account are kept.
  await tap(page, '申请提现')
  await expectText(page, '手续费（元）：')
})

test('a member without a pay password is led to set it, and can then withdraw', async ({ page, enter }) => {
  await enter(WALLET, { mobile: '13800138005' })
  await tap(page, '提现')
  await answerDialog(page, '未设置支付密码', '立即设置')
  await tap(page, '获取验证码')
  await fill(page, '短信验证码', '246810')
  await fill(page, '新密码', '135790')
  await fill(page, '确认密码', '135790')
  await tap(page, '确定')
  await expectPath(page, WALLET)
  // The tap that led to the dialog before now opens the form.
  await tap(page, '提现')
  await expectPath(page, '/expackage/balance/outputDo')
})

test('a member’s deleted withdrawal account leaves the list although the response is lost', async ({ page, enter }) => {
  await enter('/expackage/balance/account', { mobile: '13800138003' })
  await loseResponse(page, 'v3/member/front/member/cash/delete')
  await tap(page, '更多')
  await tap(page, '删除')
  await expectToast(page, '删除成功')
  await expectText(page, '暂无提现账号～')
})

test('a member’s replaced Alipay account is no longer chosen when the new list fails to load', async ({
  page,
  enter,
}) => {
  await enter(WALLET, { mobile: '13800138003' })
  await tap(page, '提现')
  await tap(page, /请选择提现账号/)
  await chooseAccount(page, /支付宝/)
  await tap(page, /支付宝.*13800138003/)
  // Blocked only now, because choosing the account above needed the list.
  await page.route('**/member/cash/list*', (route) => route.abort())
  await front(page).getByRole('button', { name: '更换账户' }).first().tap()
  await tapInOtherApp(page, '允许')
  await expect(button(page, '重试')).toBeVisible()
  // Checked after the retry button has appeared; before that, a page not yet drawn would pass as
  // well.
  await expect(front(page).getByText('13800138003')).toHaveCount(0)
})

test.describe('on an iPhone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148' })

  test('a member can type, edit and delete Alipay accounts', async ({ page, enter }) => {
    await enter(WALLET)
    await tap(page, /提现账号/)
    await tap(page, '添加账号')
    await page.getByText('添加提现支付宝').tap()
    // `&` and `%20` must come back unchanged in the form below, neither cut off nor decoded into a
    // space.
    await front(page).getByPlaceholder('请输入支付宝账号').fill('a&b%20@example.com')
    await front(page).getByPlaceholder('真实姓名').fill('陈秋月')
    await loseResponse(page, 'cash/add')
    await tap(page, '确认添加')
    await tap(page, '更多')
    await tap(page, '编辑')
    await expect(front(page).getByPlaceholder('请输入支付宝账号')).toHaveValue('a&b%20@example.com')
    await front(page).getByPlaceholder('真实姓名').fill('陈春月')
    await tap(page, '确认修改')
    await expectText(page, '陈春月')
    await tap(page, '更多')
    await tap(page, '删除')
    // One deletion empties the list, so the lost response has not led to a second copy of the
    // account.
    await expectText(page, '暂无提现账号～')
  })
})

test('when several coins of a member expire together, the list reloads once; the transactions still show them', async ({
  page,
  enter,
  hook,
}) => {
  const mobile = '13800138002'
  // Must come before the page opens, so that its countdowns run on the controlled clock.
  await page.clock.install()
  for (const amount of [2, 3]) await hook('grant', { mobile, amount, seconds: 600 })
  await enter('/coin/myCoin', { mobile })
  await expectText(page, '墟币(2)')
  let asked = 0
  // Set after the first load, so `asked` counts only reloads. The answer holds a coin that has
  // already expired, which would tempt the page to reload over and over.
  await page.route('**/platformCoin/list*', async (route) => {
    asked += 1
    await route.fulfill({ json: { state: 200, data: { list: [{ title: '到期的墟币', remainSeconds: 0 }] } } })
  })
  // Eleven minutes are 660 seconds, past the 600 of both coins, so they expire together.
  await page.clock.fastForward('11:00')
  await expectText(page, '墟币(1)')
  // Gives any further reload five seconds of page time to happen before the count is checked.
  await page.clock.runFor(5000)
  await expectText(page, '剩余:00:00:00')
  expect(asked).toBe(1)
  await tap(page, '明细')
  await expectText(page, '+¥3.00')
})

test('a member can use a red packet only during its hours; a used goods packet appears in the transactions', async ({
  page,
  enter,
}) => {
  await enter('/scoutingRedPacket/myStoreScoutingRedPacket?storeId=102')
  await tap(page, '去使用')
  await expectToast(page, /当前不在有效时间段内，请在\d\d:00-\d\d:00使用/)
  await openTab(page, '商品红包(1)')
  await expectText(page, '数量:2')
  await tap(page, '去使用')
  await expectText(page, '丑苹果')
  await tap(page, '使用商品红包支付')
  // Waits until the order page is left, as opening the next page too early could interrupt the
  // payment.
  await expect(front(page)).not.toHaveAttribute('data-path', '/expackage/order/confirmOrder')
  await enter('/redPacket/myRedPacketDetail?storeId=102')
  await openTab(page, '商品红包明细')
  await expect(front(page).getByText('已使用')).toHaveCount(2)
})

test('a member who has coins but no red packet can spend them in a shop', async ({ page, enter }) => {
  await enter('/scoutingRedPacket/myScoutingRedPacket', { mobile: '13800138001' })
  await tap(page, '直接使用墟币下单')
  await tap(page, /老梁家果园/)
  await expectPath(page, '/standard/store/shopHomePage')
  await front(page).getByText('丑苹果').first().tap()
  await expectPath(page, '/standard/product/detail')
  await tap(page, /立即购买|红包/)
  await front(page).locator('.van-popup:visible .main-button').last().tap()
  await expectPath(page, '/expackage/order/confirmOrder')
  await expectText(page, '-¥12.00')
})

test('a member who scrolls down to a coin sees its remaining time, also after "back"', async ({
  page,
  enter,
  world,
}) => {
  // Comes before the page opens, so that the list has ten coins; `nth(9)` counts from zero and
  // takes the last.
  await world({ count: 10 })
  await enter('/coin/myCoin')
  const last = front(page).locator('.value-card').nth(9)
  await last.scrollIntoViewIfNeeded()
  await expect(last).toContainText(/剩余:\d+:\d\d:\d\d/)
  await tap(page, '明细')
  await expectPath(page, '/coin/myCoinDetail')
  await backTo(page, '/coin/myCoin')
  // The locator is looked up anew, and the test does not scroll again: the time must be there by
  // itself.
  await expect(last).toContainText(/剩余:\d+:\d\d:\d\d/)
})
