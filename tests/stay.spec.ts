import type { Page, Route } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { button, expectNoSheet, sheet, expectPath, tap } from './support/hand'

const open = (page: Page, goodsId: number) => page.goto(`/demo/enter?to=/standard/product/detail?goodsId=${goodsId}`)

test('a member books a room for the chosen nights and sees their total price', async ({ page, faults }) => {
  let reads = 0
  page.on('request', (request) => (reads += Number(request.url().includes('goods/productInfo'))))
  await open(page, 1129)
  await tap(page, /共1晚/)
  const month = sheet(page).locator('section').nth(1)
  // Finds the first of three bookable days in a row.
  const free = await month.locator('button').evaluateAll((days) => {
    const bookable = days.map((day) => day.textContent!.includes('¥'))
    return bookable.findIndex((_, at) => bookable[at] && bookable[at + 1] && bookable[at + 2])
  })
  const days = [free, free + 1, free + 2].map((at) => month.locator('button').nth(at))
  await days[2].tap()
  await days[0].tap()
  const prices = await Promise.all(days.slice(0, 2).map(async (day) => Number((await day.innerText()).split('¥')[1])))
  await tap(sheet(page), /^确认/)

  await expect(front(page).locator('.heading')).toContainText(`${prices[0] + prices[1]}.00`)
  await tap(page, '立即购买')
  const check = page.waitForRequest('**/orderOperate/check')
  await tap(sheet(page), '立即购买')
  const { productPeriodList } = (await check).postDataJSON()
  expect(productPeriodList).toHaveLength(3)
  await expect(front(page)).toContainText('共3天')
  expect(reads).toBe(2)

  // The chosen nights must still be set after "back".
  const again = page.waitForResponse('**/goods/productInfo*')
  await page.goBack()
  await again
  await expect(button(page, /共2晚/)).toBeVisible()
  await expect(front(page).locator('.heading')).toContainText(`${prices[0] + prices[1]}.00`)
  expect(faults).toEqual([])
})

test('a member who chooses another room and buys must confirm its days first', async ({ page }) => {
  const checks: string[] = []
  page.on('request', (request) => request.url().includes('orderOperate/check') && checks.push(request.url()))
  await open(page, 1129)
  await tap(page, '立即购买')
  const room = new Promise<Route>((resolve) => void page.route('**/productInfo?*', resolve, { times: 1 }))
  await tap(sheet(page), '亲子房')
  await tap(sheet(page), '立即购买')
  await (await room).continue()
  await expect(button(page, /^确认/)).toBeVisible()
  // Gives the price of these days time to load, and an unwanted order time to start.
  await page.waitForTimeout(1500)
  expect(checks).toEqual([])
  await tap(page, /^确认/)
  await expect(button(page, /^确认/)).toBeHidden()
  await tap(sheet(page), '立即购买')
  await expectPath(page, '/expackage/order/confirmOrder')
})

test('a delivery address that a member chose on the goods page is still set after "back" from the order', async ({
  page,
  faults,
}) => {
  await open(page, 1001)
  const delivery = front(page).getByRole('button', { name: /^送至/ })
  await delivery.tap()
  await tap(sheet(page), /西湖区/)
  await expect(delivery).toContainText('西湖区')

  const buy = async () => {
    await expectNoSheet(page)
    await tap(page, '立即购买')
    await tap(sheet(page), '立即购买')
    await expectPath(page, '/expackage/order/confirmOrder')
    await expect(front(page)).toContainText('西湖区')
  }
  await buy()
  const addresses = page.waitForResponse('**/memberAddress/list')
  await page.goBack()
  await addresses
  await expect(delivery).toContainText('西湖区')
  await buy()
  expect(faults).toEqual([])
})
