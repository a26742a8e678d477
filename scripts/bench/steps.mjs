/**
 * Steps and sums that the measures share, so that they repeat, open the list and tap alike.
 */
export const RUNS = 7

/**
 * Sorts a copy, so the caller's order stays. An even count gives the upper middle: 4, 1, 3, 2
 * gives 3.
 */
export const median = (values) => [...values].sort((a, b) => a - b)[values.length >> 1]

export async function repeat(times, run) {
  const results = []
  for (let at = 0; at < times; at++) results.push(await run(at))
  return results
}

export const LIST = '/standard/product/list'
export const DETAIL = '.app-page[data-path="/standard/product/detail"]'
export const openList = async ({ open, page }) => {
  await open(`/demo/enter?to=${LIST}`)
  await page.waitForURL(`**${LIST}`)
  await page.evaluate(() => bench.whenThere('article'))
  await page.waitForTimeout(1500)
}
/**
 * Goes round the first four goods, so `at` 4 taps the first again.
 */
export async function tapGoods({ front, tap }, at) {
  const { x, y } = await front
    .locator('article')
    .nth(at % 4)
    .boundingBox()
  await tap(x + 60, y + 40)
}
export const goBack = ({ front }) => front.getByRole('button', { name: '返回' }).first().tap()
