/*
 * Checks how a guest finds goods: through categories, through a suggested word, and with filters
 * and sorting. The tests share `rows`, which takes the articles of the front page, and
 * `openAndReturn`, which opens a row's goods and proves that going back restores the list.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, front, test } from './fixtures'
import { button, field, fill, expectNoSheet, expectPath, tap } from './support/hand'

const LIST = '/standard/product/list'
const DETAIL = '/standard/product/detail'

const rows = (page: Page) => front(page).locator('article')
/**
 * Turns a text such as "¥ 12.50" into 12.5 by dropping the currency sign and white space.
 */
const prices = async (page: Page) =>
  (await rows(page).locator('.price').allInnerTexts()).map((text) => Number(text.replace(/[¥\s]/g, '')))

/**
 * Rounded, so that a fraction of a pixel does not count as a moved row.
 */
const top = async (row: Locator) => Math.round((await row.boundingBox())!.y)

/** Scrolls to a row, opens its goods, and expects the row in the same place after "back". */
async function openAndReturn(page: Page, row: Locator) {
  // The list grows as its end comes into view, so a row with a high index may not exist yet.
  while (!(await row.count())) await rows(page).last().scrollIntoViewIfNeeded()
  const aim = { position: { x: 60, y: 40 } }
  // The trial tap scrolls the row into view.
  await row.tap({ ...aim, trial: true })
  // Measured after the trial tap, since its scrolling changes the row's place.
  const [name, place] = [await row.innerText(), await top(row)]
  await row.tap(aim)
  await expectPath(page, DETAIL)
  await expect(front(page).getByRole('heading', { level: 1 })).toHaveText(name.split('\n')[0])
  await tap(page, '返回')
  await expect(row).toBeVisible()
  // Polls, because the scroll position may be restored a moment after the row becomes visible.
  await expect.poll(async () => [await row.innerText(), await top(row)]).toEqual([name, place])
}

test('a guest finds goods by category, and the list keeps its place after "back"', async ({ page, world, faults }) => {
  await world({ count: 40 })
  await page.goto('/pages/category/category')
  await tap(page, '粮油干货')
  await tap(page, '食用油/调味')
  await expect(rows(page).filter({ hasText: '油' }).first()).toBeVisible()
  await tap(page, '价格')
  await openAndReturn(page, rows(page).nth(24))
  await expect(front(page).getByRole('button', { name: '食用油/调味' })).toHaveClass(/current/)
  await front(page).getByLabel('加入购物车').last().tap()
  await expectPath(page, '/user_middle/public/loginMobile')
  expect(faults).toEqual([])
})

test('a guest finds goods by a suggested word, which then appears in the search history', async ({ page, faults }) => {
  const search = front(page).getByRole('searchbox')
  await page.goto('/pages/category/category')
  await tap(page, '输入关键字搜索')
  // Ends in a full-width comma, a special character that the app must refuse.
  await search.fill('红茶，')
  await tap(page, '搜索')
  await expect(page.getByText('不能输入特殊字符')).toBeVisible()
  await search.fill('红')
  await front(page).getByText('连城红心红薯').tap()
  await expectPath(page, LIST)
  await expect(rows(page)).toHaveCount(1)
  await openAndReturn(page, rows(page).first())

  await tap(page, '连城红心红薯')
  await expectPath(page, '/pages/search/search')
  await expect(search).toHaveValue('连城红心红薯')
  await tap(page, '清空')
  await expect(front(page).getByText('搜索历史')).toBeVisible()
  await tap(page, '连城红心红薯')
  await expectPath(page, LIST)
  await tap(page, '清空')
  await expect(search).toHaveValue('')
  await expect(front(page).getByText('热门搜索')).toBeVisible()
  expect(faults).toEqual([])
})

test('a guest filters goods by price and category, and sorts them by price', async ({ page, faults }) => {
  await page.goto(`${LIST}?categoryId=1`)
  await tap(page, '综合')
  await tap(page, '价格排序从低到高')
  await tap(page, '筛选')
  await fill(page, '最低价', '40')
  // The limits are entered the wrong way round and with three decimals: 40 and 19.999 must become
  // the range from 20.00 to 40.
  await fill(page, '最高价', '19.999')
  await tap(page, '柑橘柚橙')
  await tap(page, '确认')
  await expect(front(page).getByText('数据加载完毕~')).toBeVisible()
  const found = await prices(page)
  expect(found.length).toBeGreaterThan(1)
  // Filtering and sorting the found prices again must change nothing.
  expect(found).toEqual(found.filter((price) => price >= 20 && price <= 40).sort((a, b) => a - b))

  await tap(page, '筛选')
  await expect(field(page, '最低价')).toHaveValue('20.00')
  await tap(page, '中果')
  await tap(page, '橙子柠檬')
  await expect(button(page, '中果')).toHaveAttribute('aria-pressed', 'false')
  // Closing without "确认" must drop the unpressed state, so "中果" is pressed again when the sheet
  // reopens.
  await tap(page, '关闭')
  await expectNoSheet(page)
  await tap(page, '筛选')
  await expect(button(page, '中果')).toHaveAttribute('aria-pressed', 'true')
  await tap(page, '重置')
  await expectNoSheet(page)
  await expect(rows(page)).toHaveCount(10)
  // Ten rows are present after the reset, so index 14 makes `openAndReturn` scroll for more.
  await openAndReturn(page, rows(page).nth(14))
  await tap(page, '网店')
  await expect(front(page).getByRole('button', { name: '进店' }).first()).toBeVisible()
  await tap(page, '销量')
  await expect(rows(page).first()).toContainText('人付款')
  expect(faults).toEqual([])
})
