/*
 * Measures how a vote ranking copes with 330 entries on a slowed-down phone. It first scrolls page
 * after page into the list and notes the processor time that each costs, then watches the full
 * list while its countdown runs. The order matters, because the ticks are measured on the cards
 * that the scrolling has loaded.
 */
import { median, repeat, RUNS } from '../steps.mjs'

const PAGES = 33
const TICKS = 2

export default async function votes(phone) {
  const it = await phone({ count: 1000 })
  await it.open(`/demo/enter?mobile=guest&to=${encodeURIComponent('/vote/activity/index?activityId=30')}`)
  await it.page.waitForURL('**/vote/activity/index?*')
  await it.page.evaluate(() => bench.whenThere('article'))
  await it.page.waitForTimeout(2000)
  // The first page is there already, so run 0 waits for page 2 and run 31 for page 33.
  const appending = await repeat(PAGES - 1, async (at) => {
    const before = await it.worked()
    await it.page.evaluate((pages) => {
      const page = document.querySelector('.page-scroll')
      page.scrollTop = page.scrollHeight
      return bench.whenThere(`.rows-of-page:nth-child(${pages}):not(.drawing)`)
    }, at + 2)
    await it.page.waitForTimeout(50)
    return (await it.worked()) - before
  })

  await it.page.evaluate(() => document.querySelector('[role=timer]').scrollIntoView({ block: 'start' }))
  await it.page.waitForTimeout(3000)
  // The count is not reset between the runs below, so it covers all of them together.
  await it.page.evaluate(() => {
    window.cardChanges = 0
    const all = { subtree: true, childList: true, characterData: true }
    new MutationObserver((changes) => (window.cardChanges += changes.length)).observe(
      document.querySelector('.entries'),
      all,
    )
  })
  const ticks = await repeat(RUNS, async () => {
    const before = await it.worked()
    await it.page.waitForTimeout(TICKS * 1000)
    // Turns processor seconds into milliseconds per second of waiting: 0.03 s used in 2 s gives 15
    // ms.
    return (((await it.worked()) - before) * 1000) / TICKS
  })
  const cardChanges = await it.page.evaluate(() => window.cardChanges)
  await it.close()
  return [
    { what: '330 vote entries: work to show a tick of the countdown', runs: ticks, unit: 'ms', aim: 17 },
    { what: '330 vote entries: changes to the cards while it ticks', median: cardChanges, aim: 0 },
    // Compare medians of pages 2 to 8 and 27 to 33, because single values vary.
    {
      what: 'work to append page 30 of a vote ranking against page 2',
      median: median(appending.slice(-7)) / median(appending.slice(0, 7)),
      aim: 1.5,
    },
  ]
}
