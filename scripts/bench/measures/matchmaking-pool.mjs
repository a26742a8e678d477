/*
 * Appends 52 pages to the demand pool by scrolling to its end, and measures the work of each. The
 * ratio of late to early pages shows whether the cost grows with the length of the list.
 */
import { median, repeat } from '../steps.mjs'

export default async function matchmakingPool(phone) {
  const it = await phone({ slower: 1, count: 1000 })
  await it.open('/demo/enter?page=/ly/mm/pool')
  await it.front.locator('.rows-of-page').first().waitFor()
  // Run 0 adds page 2 and run 51 adds page 53. The last seven runs are compared with the first
  // seven.
  const costs = await repeat(52, async (at) => {
    const before = await it.worked()
    await it.front.locator('.page-scroll').evaluate((scroller, page) => {
      scroller.scrollTop = scroller.scrollHeight
      return bench.whenThere(`.rows-of-page:nth-child(${page}):not(.drawing)`)
    }, at + 2)
    // Work that follows shortly after the drawing still belongs to this page.
    await it.page.waitForTimeout(50)
    return (await it.worked()) - before
  })
  await it.close()
  // Compare medians of pages 2 to 8 and 47 to 53, because single values vary.
  const ratio = median(costs.slice(45)) / median(costs.slice(0, 7))
  return [{ what: 'work to append page 50 of the demand pool against page 2', median: ratio, aim: 1.2 }]
}
