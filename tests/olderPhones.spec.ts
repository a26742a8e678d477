import type { Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { field, photograph, expectPath, tap } from './support/hand'

/** What the oldest browsers do not know; gaps are taken from flexible boxes only. */
const UNKNOWN = /(?<![\w-])(contain|content-visibility|aspect-ratio|inset)\s*:[^;}]*;?/g
const GAP = /(?<![\w-])(row-|column-)?gap\s*:[^;}]*;?/g
const asThen = (styles: string) =>
  styles
    .replace(UNKNOWN, '')
    .replace(/\{[^{}]*\}/g, (rule) => (/display:\s*flex/.test(rule) ? rule.replace(GAP, '') : rule))

test.beforeEach(async ({ context }) => {
  const older = async (route: Route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: asThen(await response.text()) })
  }
  // The page may be gone before its last styles arrive.
  await context.route('**/*.css', (route) => older(route).catch(() => {}))
  await context.addInitScript(() => {
    const take = (owner: object, ...names: string[]) => names.forEach((name) => Reflect.deleteProperty(owner, name))
    take(Array.prototype, 'at')
    take(String.prototype, 'at', 'replaceAll')
    take(Object, 'hasOwn')
    take(window, 'structuredClone', 'reportError')
    take(HTMLElement.prototype, 'inert', 'oncontentvisibilityautostatechange')
    take(CSSStyleDeclaration.prototype, 'aspectRatio')
  })
})

test('on a phone of 2020 a buyer types an address and pays for the cart', async ({ page, enter }) => {
  await enter('/expackage/address/operate')
  await field(page, '详细地址').tap()
  await page.keyboard.type('老祠堂对面8号')
  await expect(field(page, '详细地址')).toHaveValue('老祠堂对面8号')

  await enter('/pages/cart/cart')
  await front(page).getByLabel('加入购物车').first().tap()
  await tap(page, '结算(1)')
  await expectPath(page, '/expackage/order/confirmOrder')
  // A series of taps that runs on into it would not count.
  await page.waitForTimeout(600)
  await tap(page, '提交订单')
  await expectPath(page, '/expackage/order/pay')
})

test('on a phone of 2020 a shop uploads its documents', async ({ page, enter }) => {
  await enter('/seller_register/operate/index/companySettled', { mobile: '13800138020' })
  await photograph(page, '身份证头像面')
})

test('on a phone of 2020 the way back to a long list asks only for what is in sight', async ({
  page,
  enter,
  world,
}) => {
  await world({ count: 20 })
  await enter('/expackage/order/list')
  const orders = front(page).getByRole('article')
  await expect(orders).toHaveCount(10)
  await orders.last().scrollIntoViewIfNeeded()
  await expect(orders).toHaveCount(20)
  // Not the last article: recommended products appear below the orders.
  await orders.nth(19).tap({ position: { x: 20, y: 20 } })
  await expectPath(page, '/standard/store/shopHomePage')
  const asked: string[] = []
  page.on('request', (request) => asked.push(...(/(?<=orderInfo\/list.*)current=\d+/.exec(request.url()) ?? [])))
  await page.goBack()
  await expect.poll(() => asked).toEqual(['current=2'])
})
