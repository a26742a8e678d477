/*
 * Loads a list of 200 coins page by page, lets it settle, and then measures how much work the page
 * does while nobody touches it. What remains is the cost of the running countdowns.
 */
import { repeat, RUNS } from '../steps.mjs'

const COINS = 200
const TICKS = 2

export default async function coins(phone) {
  const it = await phone({ count: COINS })
  await it.open('/demo/enter?to=/coin/myCoin')
  await it.page.waitForURL('**/coin/myCoin')
  // Each step scrolls to the end and waits for one page. With 200 coins, step 0 waits for page 1
  // and step 19 for page 20.
  await repeat(COINS / 10, (at) =>
    it.page.evaluate((pages) => {
      const page = document.querySelector('.page-scroll')
      page?.scrollTo(0, page.scrollHeight)
      return bench.whenThere(`.rows-of-page:nth-child(${pages}):not(.drawing)`)
    }, at + 1),
  )
  await it.page.waitForTimeout(4000)
  const costs = await repeat(RUNS, async () => {
    const before = await it.worked()
    await it.page.waitForTimeout(TICKS * 1000)
    // The cost is per second: 0.03 seconds of work in a window of 2 seconds gives 15 ms.
    return (((await it.worked()) - before) * 1000) / TICKS
  })
  await it.close()
  return [{ what: '200 coins: work to show a tick of their countdowns', runs: costs, unit: 'ms', aim: 17 }]
}
