import type { Page } from '@playwright/test'
import { expect, front, test } from './fixtures'

const popup = (page: Page) => front(page).locator('.van-popup:visible')
const open = (page: Page, goodsId: number) => page.goto(`/demo/enter?to=/standard/product/detail?goodsId=${goodsId}`)

test('a room is booked for the chosen nights, at their price', async ({ page, faults }) => {
  let reads = 0
  page.on('request', (request) => (reads += Number(request.url().includes('goods/productInfo'))))
  await open(page, 1129)
  await front(page).getByRole('button', { name: /共1晚/ }).tap()
  const month = popup(page).locator('section').nth(1)
  // Two nights without a full day between them.
  const free = await month.locator('button').evaluateAll((days) => {
    const bookable = days.map((day) => day.textContent!.includes('￥'))
    return bookable.findIndex((_, at) => bookable[at] && bookable[at + 1] && bookable[at + 2])
  })
  const days = [free, free + 1, free + 2].map((at) => month.locator('button').nth(at))
  await days[2].tap()
  await days[0].tap()
  const prices = await Promise.all(days.slice(0, 2).map(async (day) => Number((await day.innerText()).split('￥')[1])))
  await popup(page).getByRole('button', { name: /^确认/ }).tap()

  await expect(front(page).locator('.heading')).toContainText(`${prices[0] + prices[1]}.00`)
  await front(page).getByRole('button', { name: '立即购买' }).tap()
  const check = page.waitForRequest('**/orderOperate/check')
  await popup(page).getByRole('button', { name: '立即购买' }).tap()
  const { productPeriodList } = (await check).postDataJSON()
  expect(productPeriodList).toHaveLength(3)
  await expect(front(page)).toContainText('共3天')
  expect(reads).toBe(2)
  expect(faults).toEqual([])
})

test('the address that was chosen on the goods page outlasts a look at the order', async ({ page, faults }) => {
  await open(page, 1001)
  const delivery = front(page).getByRole('button', { name: /^送至/ })
  await delivery.tap()
  await popup(page)
    .getByRole('button', { name: /西湖区/ })
    .tap()
  await expect(delivery).toContainText('西湖区')

  const buy = async () => {
    await expect(popup(page)).toHaveCount(0)
    await front(page).getByRole('button', { name: '立即购买' }).tap()
    await popup(page).getByRole('button', { name: '立即购买' }).tap()
    await expect(front(page)).toHaveAttribute('data-path', '/expackage/order/confirmOrder')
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
