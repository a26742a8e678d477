import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import {
  tapInDialog,
  answerDialog,
  button,
  tapInOtherApp,
  loseResponse,
  openTab,
  expectText,
  expectToast,
  expectPath,
  tap,
} from './support/hand'

const LIST = '/standard/point/order/list'
const CASHIER = '/standard/point/product/pay'
const SLOW = { timeout: 25_000 }

const orders = (page: Page) => front(page).getByRole('article').filter({ hasText: '订单编号' })
const tapOrderButton = (page: Page, name: string) => orders(page).first().getByRole('button', { name }).tap()

async function expectPoints(page: Page, points: number) {
  await page.goto('/pages/user/user')
  await expect(button(page, new RegExp(`我的积分\\s*${points}`))).toBeVisible()
}

async function exchange(page: Page) {
  await tap(page, '立即兑换')
  await expect(front(page).getByRole('button', { name: '立即兑换' })).toHaveCount(2)
  await tap(page, '立即兑换')
  await expectPath(page, '/standard/point/product/confirm_order')
}

test('a member takes the daily sign-in (签到) and exchanges points for goods once, although responses are lost', async ({
  page,
  enter,
  world,
  hook,
}) => {
  test.slow()
  await world({ state: 'sign-bonus' })
  await test.step('the daily sign-in counts although its response is lost', async () => {
    await enter('/standard/signIn/signIn', { mobile: '13800138000' })
    await loseResponse(page, 'doSign')
    await tap(page, '立即签到')
    await expectText(page, '获得积分奖励50')
    await expectText(page, '目前积分 3735')
  })

  const used = await test.step('the member orders once for points and cash', async () => {
    await page.goto('/standard/point/index/index')
    await tap(page, '关闭')
    await tap(page, /搜索/)
    await front(page).getByRole('searchbox').fill('茶')
    await front(page).getByRole('searchbox').press('Enter')
    await expect(front(page).locator('.results article').first()).toContainText('茶')
    await front(page).locator('.results article').first().tap()
    await exchange(page)
    await tap(page, /积分抵扣/)
    const used = parseInt((await front(page).getByRole('radio').first().innerText()).replace(/\D/g, ''))
    await front(page).getByRole('radio').first().tap()
    await tap(page, '立即使用')
    await expectText(page, `实付：${used}积分+`)
    await loseResponse(page, 'orderOperate/submit')
    // Presses a key: a tap right after one in the same place would be ignored.
    await button(page, '提交订单').press('Enter')
    await expectToast(page, '请在订单列表查看是否已下单')
    await page.reload()
    await expectPath(page, LIST)
    await expect(orders(page).filter({ hasText: '待付款' })).toHaveCount(3)
    return used
  })

  await test.step('the member pays once', async () => {
    await tapOrderButton(page, '立即支付')
    await front(page)
      .getByRole('radio', { name: /余额支付/ })
      .tap()
    await front(page).getByPlaceholder('请输入支付密码').fill('246810')
    await loseResponse(page, 'orderPay/doPay')
    await tap(page, '立即支付')
    await expectPath(page, LIST)
  })

  // Retries, because the list may still be reloading.
  let orderSn = ''
  await expect(async () => {
    ;[, orderSn] = /(JF\d+)\s*待发货/.exec(await orders(page).first().innerText())!
  }).toPass()

  await test.step('the order is sent, received and deleted from the list', async () => {
    await hook('ship', { orderSn })
    await orders(page).first().getByText('订单编号').tap()
    await expectText(page, /还剩14 天.*自动确认/)
    await tap(page, '查看物流')
    await expectText(page, '乡邮快递')
    await page.goBack()
    await tap(page, '确认收货')
    await tapInDialog(page)
    await expectPath(page, LIST)
    await expect(orders(page).first()).toContainText('已完成')
    await tapOrderButton(page, '删除订单')
    await tapInDialog(page)
    await expect(orders(page).first()).toContainText('待付款')
  })

  await expectPoints(page, 3735 - used)
})

test('a member accepts a changed price, cancels the payment, then cancels the order and gets the points back', async ({
  page,
  hook,
}) => {
  await page.goto('/demo/enter?page=/standard/point/product/detail')
  await exchange(page)
  await expectText(page, '实付')
  await hook('points-goods', { change: 'price' })
  await tap(page, '提交订单')
  await expectText(page, '最新价格')
  await tap(page, '继续下单')
  await expectPath(page, CASHIER)
  await tap(page, '立即支付')
  await tapInOtherApp(page, '关闭')
  // The page is about to close, so the payment methods are disabled.
  await expect(front(page).getByRole('radio').first()).toBeDisabled()
  await expectToast(page, '支付失败,请重试～')
  await expectPath(page, LIST)

  await openTab(page, '待付款')
  const cancel = front(page).getByRole('button', { name: '取消订单' })
  await expect(cancel).toHaveCount(6)
  await cancel.nth(3).tap()
  await tap(page, '确定取消')
  await answerDialog(page, '确定取消该订单?', '确定取消')
  await expectToast(page, '取消订单成功')
  await openTab(page, '全部')
  await expect(orders(page).first()).toContainText('已取消')
  await expectPoints(page, 3680)
})

test('a member pays a points order with Alipay, and a bank custody order in the mini program', async ({
  page,
  enter,
  hook,
}) => {
  await enter(`${LIST}?state=1`)
  await tapOrderButton(page, '立即支付')
  await front(page).getByRole('radio', { name: '支付宝' }).tap()
  await tap(page, '立即支付')
  await tapInOtherApp(page, '支付')
  await expectPath(page, LIST)
  await expect(orders(page)).toHaveCount(1)

  await hook('setting', { name: 'pay_channel_type', value: '1' })
  await tapOrderButton(page, '立即支付')
  await expectPath(page, CASHIER)
  await tap(page, '立即支付')
  const mini = page.frameLocator('iframe')
  await mini.getByRole('button', { name: /支付/ }).tap()
  await mini.locator('.demo-pay').getByRole('button', { name: '支付' }).tap()
  await mini.getByRole('button', { name: /支付成功/ }).tap()
  await expectPath(page, LIST)
  await expect(orders(page).first()).toContainText('待发货')
})

async function scratch(page: Page) {
  await front(page).locator('canvas').hover()
  const { x, y, width, height } = (await front(page).locator('canvas').boundingBox())!
  await page.mouse.down()
  await expect(front(page).locator('[aria-current]')).not.toBeEmpty()
  for (let row = 0; row * 19 < height - 40; row++) {
    await page.mouse.move(x + (row % 2 ? 10 : width - 30), y + 20 + row * 19)
    await page.mouse.move(x + (row % 2 ? width - 30 : 10), y + 20 + row * 19, { steps: 15 })
  }
  await page.mouse.up()
}

/** Returns the prize that the board shows: its lit field, or the sector under the wheel’s pointer. */
const onBoard = (page: Page) =>
  front(page).evaluate((root) => {
    const top = (one: Element) => one.getBoundingClientRect().top
    const [highest] = [...root.querySelectorAll('.wheel li svg')].sort(
      (a, b) => top(a) + a.getBoundingClientRect().height / 2 - top(b) - b.getBoundingClientRect().height / 2,
    )
    return (highest?.parentElement ?? root.querySelector('[aria-current]'))?.textContent?.trim()
  })

test('in each kind of lottery a member sees the same prize on the board, in the popup and in the log', async ({
  page,
  enter,
  hook,
}) => {
  test.slow()
  const draws = [
    { prizeId: 1, prize: '10积分', play: () => tap(page, '立即抽奖') },
    { prizeId: 5, prize: '200积分', play: () => tap(page, '立即抽奖') },
    { prizeId: 4, prize: '8.5折墟券', play: () => scratch(page) },
    { prizeId: 3, prize: '50积分', play: () => page.getByText('摇一下手机').tap(), hasNoBoard: true },
    { prizeId: 2, prize: '3元墟券', play: () => tap(page, '第7张牌') },
  ]
  await enter('/pages/index/topic?id=61')
  for (const [at, { prizeId, prize, play, hasNoBoard }] of draws.entries()) {
    await hook('draw', { drawId: at + 1, prizeId })
    await front(page).locator('img[src*="/banner/"]').nth(at).tap()
    await expectText(page, /我的积分：\d+/)
    await play()
    await expect(front(page).locator('.prize')).toHaveText(prize, SLOW)
    if (!hasNoBoard) expect(await onBoard(page)).toBe(prize)
    await tap(page, '关闭')
    if (at === draws.length - 1) await expectText(page, '我的积分：3820积分')
    await tap(page, /奖记录/)
    await expect(front(page).locator('h3').first()).toHaveText(prize)
    // Only the wheel’s log also lists draws without a prize.
    expect((await front(page).locator('h3').allTextContents()).includes('未中奖')).toBe(at === 1)
    await page.goBack()
    await expectPath(page, '/standard/lottery/detail')
    await tap(page, '返回')
    await expectPath(page, '/pages/index/topic')
  }
  await page.goto('/pages/user/myIntegral')
  await expectText(page, '幸运大转盘抽中200积分')
  await page.goto('/coupon/myCoupon')
  await expectText(page, '8.5折好运券')
  await expectPoints(page, 3820)
})

test('in the bank’s app a user pays for a lottery draw and a points order through that app', async ({
  page,
  enter,
  world,
  hook,
}) => {
  test.slow()
  await world({ 'bank-app': 'on' })
  await hook('draw', { drawId: 10, prizeId: 3 })
  await enter('/standard/lottery/detail?drawId=10', { mobile: 'guest' })
  await tap(page, '立即抽奖')
  await tapInOtherApp(page, '关闭')
  await expect(async () => {
    await tap(page, '立即抽奖')
    await expect(page.locator('.demo-pay')).toBeVisible({ timeout: 3000 })
  }).toPass()
  await tapInOtherApp(page, '支付')
  await expectToast(page, '可以参加抽奖了！')
  await tap(page, '立即抽奖')
  await expect(front(page).locator('.prize')).toHaveText('50积分', SLOW)
  await expect(button(page, /分享/)).toHaveCount(0)

  await page.goto('/demo/enter?page=/standard/point/product/confirm_order')
  await tap(page, '提交订单')
  await tapInOtherApp(page, '支付')
  await page.waitForURL(/isFromCcbPay=1/)
  await expect(orders(page).first()).toContainText('待发货')
})
