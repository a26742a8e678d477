/*
 * Edits a matrix of 1,000 products and measures two actions: confirming the sheet of one product,
 * and typing a letter into the name of a new one. Both parts share one phone, and the second
 * starts from the matrix that the first has changed. Each drops its first run as a warm-up.
 */
import { repeat, RUNS } from '../steps.mjs'

export default async function goodsMatrix(phone) {
  const it = await phone({ state: 'thousand-products' })
  const { page, front } = it
  await it.open('/demo/enter?page=/seller_goods/index/add_spec')
  await page.locator('article').first().waitFor({ timeout: 60_000 })
  await page.waitForTimeout(3000)
  const sheet = (title) => front.locator('.van-popup:visible', { hasText: title })

  const [, ...confirms] = await repeat(RUNS + 1, async (at) => {
    await front
      .locator('article .grow')
      .nth(at % 3)
      .tap()
    await page.waitForTimeout(1000)
    // The price differs in each run (50, 51, 52), so every confirmation has a real change to draw.
    await sheet('设置规格项')
      .getByLabel('价格（元）', { exact: true })
      .fill(String(50 + at))
    // Find the button before measuring, so that only the tap itself happens inside `about`.
    const { x, y, width, height } = await sheet('设置规格项').getByRole('button', { name: '确定' }).boundingBox()
    const ms = await it.about(() => it.tap(x + width / 2, y + height / 2), 'workOfTap')
    await page.waitForTimeout(1000)
    return ms
  })

  await front.getByText('口径', { exact: true }).tap()
  await sheet('添加规格项').getByLabel('规格名').focus()
  await page.waitForTimeout(1000)
  const [, ...keys] = await repeat(RUNS + 1, async () => {
    const before = await it.worked()
    await page.keyboard.insertText('大')
    // The pause lets the drawing finish before the second reading. The letters add up in the same
    // field.
    await page.waitForTimeout(200)
    return ((await it.worked()) - before) * 1000
  })
  await it.close()
  return [
    { what: 'matrix of 1,000 products: work to confirm a product', runs: confirms, unit: 'ms', aim: 50 },
    { what: 'matrix of 1,000 products: work for a letter of a name', runs: keys, unit: 'ms', aim: 50 },
  ]
}
