/*
 * Loads 200 waiting gifts by scrolling through their pages, then leaves the list alone and
 * measures the work per second that its clocks cause.
 */
import { repeat, RUNS } from '../steps.mjs'

const ROWS = 200
const TICKS = 2
const WAITING = '/gift/lists?state=3'

export default async function gifts(phone) {
  const it = await phone({ count: ROWS })
  // The path has its own query, so it must be encoded to stay one value of `to`.
  await it.open(`/demo/enter?to=${encodeURIComponent(WAITING)}`)
  await it.page.waitForSelector('.gift-row')
  // Step 0 waits for page 1 and step 19 for page 20, each until it is no longer drawing. Otherwise
  // late drawing would count as clock work.
  await repeat(ROWS / 10, (at) =>
    it.page.evaluate((pages) => {
      const page = document.querySelector('.page-scroll')
      page?.scrollTo(0, page.scrollHeight)
      return bench.whenThere(`.rows-of-page:nth-child(${pages}):not(.drawing)`)
    }, at + 1),
  )
  await it.page.waitForTimeout(2000)
  const costs = await repeat(RUNS, async () => {
    const before = await it.worked()
    await it.page.waitForTimeout(TICKS * 1000)
    return (((await it.worked()) - before) * 1000) / TICKS
  })
  await it.close()
  return [{ what: '200 gifts: work to show a tick of their clocks', runs: costs, unit: 'ms', aim: 50 }]
}
