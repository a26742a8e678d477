/*
 * Measures what a running page of 200 red packets costs per tick, and counts the videos that a
 * seller's ads fetch untouched.
 */
import { repeat, RUNS } from '../steps.mjs'

const ROWS = 200

export default async function ads(phone) {
  const it = await phone({ count: ROWS })
  await it.open('/demo/enter?to=/ad_active/index')
  // With 20 rows to a page this makes 10 turns. Each waits until its page is drawn, then scrolls
  // down to bring the next.
  for (let pages = 1; pages <= ROWS / 20; pages++) {
    await it.page.waitForSelector(`.rows-of-page:nth-child(${pages}):not(.drawing)`, { state: 'attached' })
    await it.page.locator('.page-scroll').evaluate((box) => box.scrollTo(0, box.scrollHeight))
  }
  await it.page.locator('.page-scroll').evaluate((box) => box.scrollTo(0, 0))
  await it.page.waitForTimeout(3000)
  const ticks = await repeat(RUNS, async () => {
    const before = await it.worked()
    await it.page.waitForTimeout(2000)
    // Two seconds hold two ticks: 0.03 s of work gives 15 ms for each.
    return ((await it.worked()) - before) * 500
  })

  // Counts from before the page opens, adding true as 1.
  let videos = 0
  it.page.on('request', (request) => (videos += request.url().endsWith('.mp4')))
  await it.open('/demo/enter?side=seller&to=/seller_ad/index')
  await it.page.waitForSelector('video')
  await it.page.waitForTimeout(1000)
  await it.close()
  return [
    { what: '200 red packets: work to show a tick', runs: ticks, unit: 'ms', aim: 17 },
    { what: 'a seller’s ads: videos fetched before a tap', median: videos, unit: '', aim: 0 },
  ]
}
