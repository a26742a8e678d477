/*
 * Scrolls a list of 10,000 goods to its end 104 times and measures the work of each appended page.
 * A late page is compared with an early one, so a cost that grows with the list shows up as a
 * ratio above 1.
 */
import { median, openList, repeat } from '../steps.mjs'

export default async function longList(phone) {
  const it = await phone({ slower: 1, count: 10_000 })
  await openList(it)
  const costs = await repeat(104, async (at) => {
    const before = await it.worked()
    // `rows` is the number of a page. Run 0 waits for page 2, because the first is already there.
    await it.page.evaluate((rows) => {
      const page = document.querySelector('.page-scroll')
      page.scrollTop = page.scrollHeight
      return bench.whenThere(`.rows-of-page:nth-child(${rows}):not(.drawing)`)
    }, at + 2)
    await it.page.waitForTimeout(50)
    return (await it.worked()) - before
  })
  await it.close()
  // Compare medians of pages 2 to 8 and 97 to 103, because single values vary.
  return [
    {
      what: 'work to append page 100 of a goods list against page 2',
      median: median(costs.slice(95, 102)) / median(costs.slice(0, 7)),
      aim: 1.2,
    },
  ]
}
