import type { Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { field, uploadDocument, expectPath, tap } from './support/hand'

/** CSS that the oldest supported browsers lack. They support `gap` in a grid, but not in a flexbox. */
const UNKNOWN = /(?<![\w-])(contain|content-visibility|aspect-ratio|inset)\s*:[^;}]*;?/g
const GAP = /(?<![\w-])(row-|column-)?gap\s*:[^;}]*;?/g
/** Removes ratios that come from `style`. An `<img>` keeps the ratio of its `width` and `height`. */
const NO_RATIO = ':not(img) { aspect-ratio: auto !important }'
const asThen = (styles: string) =>
  styles
    .replaceAll('@supports not (aspect-ratio:1)', '@media all')
    .replace(UNKNOWN, '')
    .replace(/(?<=\d)dvh/g, 'unknown')
    .replace(/\{[^{}]*\}/g, (rule) => (/display:\s*flex/.test(rule) ? rule.replace(GAP, '') : rule)) + NO_RATIO

test.beforeEach(async ({ context }) => {
  const older = async (route: Route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: asThen(await response.text()) })
  }
  // The page may be closed before its last styles arrive.
  await context.route('**/*.css', (route) => older(route).catch(() => {}))
  await context.addInitScript(() => {
    const remove = (owner: object, ...names: string[]) => names.forEach((name) => Reflect.deleteProperty(owner, name))
    remove(Array.prototype, 'at')
    remove(String.prototype, 'at', 'replaceAll')
    remove(Object, 'hasOwn')
    remove(window, 'structuredClone', 'reportError')
    remove(HTMLElement.prototype, 'inert', 'oncontentvisibilityautostatechange')
    // These browsers do not know `:is()`.
    const { querySelectorAll } = Element.prototype
    Element.prototype.querySelectorAll = function (selector: string) {
      if (selector.includes(':is(')) throw new SyntaxError(`unknown selector: ${selector}`)
      return querySelectorAll.call(this, selector)
    }
  })
})

test('on a phone from 2020 a buyer can type an address and order from the cart', async ({ page, enter }) => {
  await enter('/expackage/address/operate')
  await front(page).getByText('详细地址', { exact: true }).tap()
  await page.keyboard.type('老祠堂对面8号')
  await expect(field(page, '详细地址')).toHaveValue('老祠堂对面8号')

  await enter('/pages/cart/cart')
  await front(page).getByLabel('加入购物车').first().tap()
  await tap(page, '结算(1)')
  await expectPath(page, '/expackage/order/confirmOrder')
  // "提交订单" ignores a tap right after one on the previous page.
  await page.waitForTimeout(600)
  await tap(page, '提交订单')
  await expectPath(page, '/expackage/order/pay')
})

test('on a phone from 2020 a guest can put goods into an empty cart', async ({ page, enter }) => {
  await enter('/pages/index/topic?id=22', { mobile: 'guest' })
  await front(page).getByRole('article').filter({ hasText: '糖炒板栗仁' }).getByRole('button').tap()
  await tap(page, '购物车')
  await expectPath(page, '/pages/cart/cart')
  await expect(front(page).getByText('您选好的1件商品还在')).toBeVisible()
})

test('on a phone from 2020 a member who applies for a shop can upload an ID card', async ({ page, enter }) => {
  await enter('/seller_register/operate/index/companySettled', { mobile: '13800138020' })
  await uploadDocument(page, '身份证头像面')
})

test('on a phone from 2020 a seller’s transactions scroll in their own box, so that they load page by page', async ({
  page,
  enter,
}) => {
  await enter('/seller_account/index/index?lbl_index=0', { side: 'seller' })
  const box = front(page).locator('.flows')
  await expect(box.locator('.flow').nth(9)).toBeVisible()
  expect(await box.evaluate(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight)).toBe(true)
})

test('on a phone from 2020 a buyer who returns to a long order list reloads only the part in view', async ({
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

test('on a phone from 2020 a member who returns to many short videos reloads only those in view', async ({
  page,
  enter,
  world,
}) => {
  await world({ count: 40 })
  // A square banner must not change the space that the page keeps for banners.
  await page.route('**/img/banner/**', (route) => route.fulfill({ path: 'public/icons/app.webp' }))
  await enter('/extra/svideo/svideoList')
  const works = front(page).getByRole('article')
  await expect(works).toHaveCount(10)
  const { width, height } = (await front(page).locator('.carousel .picture[data-loaded]').first().boundingBox())!
  expect(width / height).toBeCloseTo(2.5, 1)

  for (const count of [20, 30, 40]) {
    await works.last().scrollIntoViewIfNeeded()
    await expect(works).toHaveCount(count)
  }
  await works.first().tap()
  await expectPath(page, '/extra/svideo/svideoPlay')
  const asked: string[] = []
  page.on('request', (request) => asked.push(...(/(?<=video\/list.*)current=\d+/.exec(request.url()) ?? [])))
  await page.goBack()
  // The second column begins with the third loaded page.
  await expect.poll(() => asked).toEqual(['current=1', 'current=3'])
})
