/*
 * Plays buyers, workers and employers who tap, reload or go back while a request is still open.
 * The main tool is `nextRequest`, which hands the intercepted request to the test; the test then
 * acts on the page and decides whether the request is forwarded, answered with something else or
 * left hanging. Most order tests start from a world without orders or with two unpaid ones, so
 * that the count in the list shows whether anything happened twice.
 */
import type { Page, Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { button, fill, expectPath, logIn, tap } from './support/hand'

const CONFIRM = '/expackage/order/confirmOrder'
const APPLES = `${CONFIRM}?goodsId=1001&productId=100101&numbers=2&ifcart=2`
const CASHIER = '/expackage/order/pay'
const LIST = '/expackage/order/list'
const BANK = '/expackage/order/webviewYinLian'
const SUCCESS = '/expackage/order/tradeSuccess'

/**
 * Matches an article that has `.sum` as a direct child, so an article with a deeper `.sum` does
 * not count.
 */
const orders = (page: Page) => front(page).locator('article:has(> .sum)')

/** Returns the next request of that name. The request stays open until the test responds. */
const nextRequest = (page: Page, name: string) =>
  new Promise<Route>((resolve) => void page.route(new RegExp(`/${name}(\\?|$)`), resolve, { times: 1 }))

async function submit(page: Page, held: string) {
  // A checked radio button shows that the page has loaded its choices. An earlier tap could come
  // before the form is ready.
  await expect(front(page).getByRole('radio', { checked: true })).toBeVisible()
  // The route has to exist before the tap. Because the function is async, returning this promise
  // makes the caller wait until the request has really been sent.
  const request = nextRequest(page, held)
  await tap(page, '提交订单')
  return request
}

async function expectOneOrder(page: Page) {
  await page.goto(LIST)
  await expect(orders(page)).toHaveCount(1)
}

// Runs after every test of this file, so a fault fails a test even if its own expectations were
// met.
test.afterEach(({ faults }) => expect(faults).toEqual([]))

test.describe('a buyer’s order is submitted once', () => {
  test.beforeEach(async ({ world, enter }) => {
    await world({ state: 'no-orders' })
    await enter(APPLES)
  })

  test('after a reload during the submit, the order list opens', async ({ page }) => {
    // `fetch()` forwards the request to the backend but gives the page no response. The order
    // exists, and the page is reloaded without knowing it.
    await (await submit(page, 'submit')).fetch()
    await page.reload()
    await expectPath(page, LIST)
    await expect(orders(page)).toHaveCount(1)
  })

  test('after a reload while the payment details load, the cashier opens; the same goods can be ordered again', async ({
    page,
  }) => {
    // `submit` has been answered here, and just the request that follows it is held and never
    // released.
    await submit(page, 'payInfo')
    await page.reload()
    await expectPath(page, CASHIER)
    await expectOneOrder(page)
    // The same address as before must show the form again, so the memory of the first order must
    // not block a second one.
    await page.goto(APPLES)
    await expect(button(page, '提交订单')).toBeVisible()
  })

  test('if the login expires while the payment details are loading, the next login leads to the cashier', async ({
    page,
  }) => {
    await (await submit(page, 'payInfo')).fulfill({ json: { state: 266 } })
    await tap(page, '密码登录')
    await logIn(page, '13800138000')
    await expectPath(page, CASHIER)
    await expectOneOrder(page)
  })

  // In none of these cases does the page learn the order’s number, although the backend has
  // received the order through `fetch()`. The second tap must therefore not send another one.
  for (const json of [{ code: 504 }, { state: 500 }, { state: 200, data: null }, { state: 200, data: {} }]) {
    test(`after the unclear response ${JSON.stringify(json)} a second tap only opens the order list`, async ({
      page,
    }) => {
      const request = await submit(page, 'submit')
      await request.fetch()
      await request.fulfill({ json })
      await expect(page.getByText('请在“我的订单”查看是否已下单')).toBeVisible()
      await tap(page, '提交订单')
      await expectPath(page, LIST)
      await expect(orders(page)).toHaveCount(1)
    })
  }
})

test('an employer who chooses hourly work before the price units have loaded still gets a price per hour', async ({
  page,
  enter,
}) => {
  // Registered before the page opens, since the page may ask for the units at once. They are
  // released after the kind of work has been chosen.
  const units = nextRequest(page, 'public/dictionaries')
  await enter('/wc/publish/index')
  await tap(page, '钟点工')
  await (await units).continue()
  await expect(button(page, /^计价单位/)).toContainText('元/时')
})

test('a buyer who taps "提交订单" several times does not pay at the cashier by accident; a later tap pays', async ({
  page,
  world,
  enter,
}) => {
  await world({ state: 'no-orders,free-pay' })
  const balance = { payMethod: 'balance', payMethodName: '余额支付', payType: 'BALANCE' }
  await page.route('**/payMethod?*', (route) => route.fulfill({ json: { state: 200, data: [balance] } }))
  let payments = 0
  page.on('request', (request) => void (request.url().endsWith('/doPay') && payments++))
  await enter(APPLES)
  await expect(front(page).getByRole('radio', { checked: true })).toBeVisible()
  // The position is measured once. Later taps go to these coordinates and hit whatever lies there,
  // whereas a locator would look for the button again.
  const { x, y, width, height } = (await button(page, '提交订单').boundingBox())!
  const finger = await page.context().newCDPSession(page)
  // The protocol expects seconds, while `Date.now()` returns milliseconds.
  let touchedAt = Date.now() / 1000
  /** Taps the same place again. The event’s timestamp is `afterMs` later, however slow the machine is. */
  async function tapThere(afterMs: number) {
    await page.waitForTimeout(afterMs)
    const timestamp = (touchedAt += afterMs / 1000)
    const point = { x: x + width / 2, y: y + height / 2 }
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point], timestamp })
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
  }

  // Counts the taps after which the cashier’s button is visible. If it appears after tap 4, the
  // loop ends after tap 6, so two more taps have hit the cashier 300 ms apart without paying.
  for (let onCashier = 0; onCashier < 3; onCashier += await button(page, '立即支付').count()) await tapThere(300)
  expect(payments).toBe(0)
  // The timestamps grow by 300 ms a tap and may lag behind the real clock. The reset makes the
  // next tap a deliberate one, 1100 ms from now.
  touchedAt = Date.now() / 1000
  await tapThere(1100)
  await expectPath(page, SUCCESS)
})

test('a buyer reaches the bank’s page only from the cashier, and sees after "back" that the payment succeeded', async ({
  page,
  world,
  enter,
}) => {
  await world({ state: 'two-orders-to-pay,bank-custody' })
  // The bank’s address comes from the link here and not from the cashier, so no frame may open.
  await enter(`${BANK}?url=${encodeURIComponent('https://example.com/pay')}`)
  await expect(front(page)).toContainText('页面无法打开')
  await expect(page.locator('iframe')).toHaveCount(0)

  await page.goto(LIST)
  await tap(page, '立即支付')
  await front(page).getByText('银联支付').tap()
  await tap(page, '立即支付')
  await expect(page).toHaveURL(/webviewYinLian/)
  const asked = page.waitForResponse(/payInfo/)
  await page.reload()
  // The reloaded page has received its payment details before the bank is told to pay. They cannot
  // yet report the success that is expected after "back".
  await asked
  const bank = page.frameLocator('iframe')
  await bank.getByRole('link', { name: '确认支付' }).tap()
  await expect(bank.getByText('支付成功')).toBeVisible()
  await front(page).getByRole('button', { name: '返回' }).tap()
  await expectPath(page, SUCCESS)
})

test('a buyer who leaves the cashier during a payment sees the order list change when the payment arrives', async ({
  page,
  world,
  enter,
}) => {
  await world({ state: 'two-orders-to-pay' })
  await enter(LIST)
  await tap(page, '立即支付')
  await front(page).getByText('余额支付').tap()
  await tap(page, '立即支付')
  await fill(page, '支付密码', '246810')
  const request = nextRequest(page, 'doPay')
  await tap(page, '确认支付')
  const late = await request
  const listed = page.waitForResponse(/orderInfo\/list/)
  // The first "back" closes the password entry and the second one leaves the cashier. A single
  // step would not reach the list.
  await page.goBack()
  await expect(button(page, '确认支付')).toBeHidden()
  await page.goBack()
  // The list must load while the payment is still held. Otherwise it could show the new state at
  // once, and the change from two unpaid orders to one would prove nothing.
  await listed
  await late.continue()
  await expect(orders(page).getByRole('button', { name: '立即支付' })).toHaveCount(1)
})

test('a worker who opened the applications by a link can go to the home page while an order is loading', async ({
  page,
  enter,
}) => {
  await enter('/wc/mine/applications')
  const mine = nextRequest(page, 'order/mine')
  await tap(page, '查看订单')
  await mine
  // The loading indicator covers the page, and passes this tap on.
  await button(page, '回到首页').tap({ force: true })
  await expectPath(page, '/pages/index/index')
})

test('after an expired login, the next member sees no page of the previous member, even after a reload', async ({
  page,
  enter,
}) => {
  await enter(LIST)
  const detail = nextRequest(page, 'orderInfo/detail')
  await orders(page).first().locator('img').last().tap()
  await (await detail).fulfill({ json: { state: 266 } })
  await expect(page).toHaveURL(/loginMobile/)
  await page.reload()
  await tap(page, '密码登录')
  await logIn(page, '13800138001')
  await expectPath(page, '/pages/index/index')
  // A single page element means that no page of the previous member is left behind the home page.
  await expect(page.locator('.app-page')).toHaveCount(1)
})
