import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const tap = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name }).last().tap()
const popup = (page: Page) => front(page).locator('.van-popup:visible')

/** Answers to these calls take turns: the first is the slowest. */
async function reorder(page: Page, path: string) {
  let wait = 900
  await page.route(`**/${path}*`, async (route) => {
    const own = wait
    wait = 0
    await new Promise((resolve) => setTimeout(resolve, own))
    await route.continue()
  })
}

test('what is chosen last is bought, at the price on show, however late an answer comes', async ({ page, faults }) => {
  await page.goto('/demo/enter?to=/standard/product/detail?goodsId=1009')
  await reorder(page, 'goods/productInfo')
  await tap(page, '立即秒杀')
  await popup(page).getByRole('button', { name: '9斤装' }).tap()
  await popup(page).getByRole('button', { name: '5斤装' }).tap()
  await page.waitForTimeout(1200)
  await expect(popup(page)).toContainText('已选规格：5斤装')
  const price = (await popup(page).locator('.price').innerText()).replace('￥', '')

  const check = page.waitForRequest('**/orderOperate/check')
  await popup(page).getByRole('button', { name: '立即秒杀' }).tap()
  expect((await check).postDataJSON()).toMatchObject({
    productId: 100901,
    productPrice: Number(price),
    promotionType: 104,
  })
  await expect(front(page)).toHaveAttribute('data-path', '/expackage/order/confirmOrder')
  expect(faults).toEqual([])
})

test('goes into the cart once, and is bought at a price that has changed only after a word about it', async ({
  page,
  faults,
}) => {
  await page.goto('/demo/enter?to=/standard/product/detail?goodsId=1001')
  await tap(page, '加入购物车')
  const add = popup(page).getByRole('button', { name: '加入购物车' })
  await add.evaluate((button: HTMLElement) => [1, 2, 3].forEach(() => button.click()))
  await expect(front(page).locator('.van-badge')).toHaveText('1')
  await expect(popup(page)).toHaveCount(0)

  await page.request.get('/demo/product?productId=100101&productPrice=35')
  await tap(page, '立即购买')
  await popup(page).getByRole('button', { name: '立即购买' }).tap()
  await expect(popup(page).last()).toContainText('最新价格：￥35')
  await popup(page).getByRole('button', { name: '继续下单' }).tap()
  await expect(front(page)).toHaveAttribute('data-path', '/expackage/order/confirmOrder')
  await page.goBack()
  await expect(front(page).locator('.heading')).toContainText('35.00')
  expect(faults).toEqual([])
})
