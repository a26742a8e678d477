/*
 * Buys goods through the specification sheet while the data behind it changes: responses arrive
 * late or get lost, stock runs out, a price changes. The tests cause this by intercepting requests
 * or by editing the product through `hook` or a demo address, then check what the buyer sees and
 * what is ordered. Disturbances that concern the first load are set up before the page is opened;
 * the others follow once the page is there.
 */
import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { button, expectNoSheet, expectToast, sheet, expectPath, tap } from './support/hand'

/** Delays the first request only, so that its response arrives after the second one’s. */
async function reorder(page: Page, path: string) {
  let wait = 900
  await page.route(`**/${path}*`, async (route) => {
    // A request takes its delay before the first `await`, and the next one finds 0. So the first
    // waits 900 ms while a second one overtakes it.
    const own = wait
    wait = 0
    await new Promise((resolve) => setTimeout(resolve, own))
    await route.continue()
  })
}

test('a buyer orders the specification chosen last, at the price shown, even if an earlier response is late', async ({
  page,
  faults,
}) => {
  await page.goto('/demo/enter?to=/standard/product/detail?goodsId=1009')
  await reorder(page, 'goods/productInfo')
  await tap(page, '立即秒杀')
  await tap(sheet(page), '9斤装')
  await tap(sheet(page), '5斤装')
  // 1200 ms outlast the delay of 900 ms, so the sheet is checked after the late response has had
  // time to do harm.
  await page.waitForTimeout(1200)
  await expect(sheet(page)).toContainText('已选规格：5斤装')
  const price = (await sheet(page).locator('.price').innerText()).replace('¥', '')

  const check = page.waitForRequest('**/orderOperate/check')
  await tap(sheet(page), '立即秒杀')
  expect((await check).postDataJSON()).toMatchObject({
    productId: 100901,
    productPrice: Number(price),
    promotionType: 104,
  })
  await expectPath(page, '/expackage/order/confirmOrder')
  expect(faults).toEqual([])
})

test('a buyer who waits for a seckill (秒杀) sees it start by itself, although responses are lost then', async ({
  page,
  enter,
}) => {
  // The handler reads `left` at every request. With 3 it reports state 1 and three seconds to go;
  // after `left = 0` it reports state 2 and 3600 seconds.
  let left = 3
  await page.route('**/seckill/detail*', async (route) => {
    const answer = await (await route.fetch()).json()
    Object.assign(answer.data, left ? { state: 1, distanceEndTime: left } : { state: 2, distanceEndTime: 3600 })
    await route.fulfill({ json: answer })
  })
  await enter('/standard/product/detail?goodsId=1009')
  await expect(button(page, '提醒我')).toBeVisible()
  left = 0
  // Two of these requests fail just when the seckill starts; `times` lets later ones through.
  await page.route('**/details2*', (route) => route.abort(), { times: 2 })
  await expect(button(page, '立即秒杀')).toBeVisible()
})

test('before a presale begins, a buyer can replace a sold-out specification and buy at the normal price', async ({
  page,
  enter,
  hook,
}) => {
  await hook('product', { productId: 108701, productStock: 0 })
  await enter('/standard/product/detail?goodsId=1087&productId=108701&promotionId=512&promotionType=103')
  await tap(page, /^已选/)
  const other = sheet(page).locator('section').first().locator('button:not([disabled]):not(.chosen)').first()
  await other.tap()
  await expect(button(sheet(page), '立即购买')).toBeVisible()
  await sheet(page).getByLabel('关闭').tap()
  await expectNoSheet(page)
  const price = await front(page).locator('.heading .price').innerText()
  await tap(page, '立即购买')
  await tap(sheet(page), '立即购买')
  await expectPath(page, '/expackage/order/confirmOrder')
  await expect(front(page).getByRole('article').locator('.price')).toHaveText(price)
})

test('three quick taps add one piece to a buyer’s cart; a changed price is confirmed before ordering', async ({
  page,
  faults,
}) => {
  await page.goto('/demo/enter?to=/standard/product/detail?goodsId=1001')
  await tap(page, '加入购物车')
  const add = sheet(page).getByRole('button', { name: '加入购物车' })
  // More than in stock: the sheet stays open, so that the buyer can correct the number.
  await sheet(page).getByLabel('购买数量').fill('99999')
  await add.tap()
  await expectToast(page, '您添加的库存不足')
  await expect(add).toBeVisible()
  await sheet(page).getByLabel('购买数量').fill('1')
  // All three clicks run in one script call, so the page cannot handle a response between them.
  // The badge must still show 1.
  await add.evaluate((button: HTMLElement) => [1, 2, 3].forEach(() => button.click()))
  await expect(front(page).locator('.van-badge')).toHaveText('1')
  await expectNoSheet(page)

  // The price changes behind the open page, which has already loaded the old one.
  await page.request.get('/demo/product?productId=100101&productPrice=35')
  await tap(page, '立即购买')
  await tap(sheet(page), '立即购买')
  await expect(sheet(page)).toContainText('最新价格：¥35')
  await tap(sheet(page), '继续下单')
  await expectPath(page, '/expackage/order/confirmOrder')
  await page.goBack()
  await expect(front(page).locator('.heading')).toContainText('35.00')
  expect(faults).toEqual([])
})
