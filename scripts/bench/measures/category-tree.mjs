/*
 * Measures the longest frame after a tick and after a search in a tree of 3,000 categories. An
 * observer collects long frames in the page, and `longestAfter` empties that list, taps and reads
 * it again.
 */
import { repeat, RUNS } from '../steps.mjs'

/**
 * Waited before a tap, so that earlier work ends, and after it, so that late frames still count.
 */
const AFTER_MS = 1000

export default async function categoryTree(phone) {
  const it = await phone({ state: 'many-categories' })
  const { page, front } = it
  await it.open('/demo/enter?page=/seller_register/operate/index/index')
  const trade = front.getByRole('checkbox', { name: '农货1区', exact: true })
  await front.getByRole('checkbox', { name: '乡村生活' }).evaluate((row) => row.scrollIntoView({ block: 'center' }))
  await page.evaluate(() => {
    // The browser reports only frames over 50 ms.
    window.frames50 = []
    const note = (list) => frames50.push(...list.getEntries().map(({ duration }) => duration))
    new PerformanceObserver(note).observe({ type: 'long-animation-frame' })
  })

  /** Returns the longest frame between a tap and the moment when its result is drawn and the draft is saved. */
  async function longestAfter(target) {
    await target.scrollIntoViewIfNeeded()
    const { x, y, height } = await target.boundingBox()
    await page.waitForTimeout(AFTER_MS)
    await page.evaluate(() => frames50.splice(0))
    const work = await it.about(() => it.tap(x + 20, y + height / 2), 'workOfTap')
    await page.waitForTimeout(AFTER_MS)
    // `work` covers taps without a long frame: 30 alone gives 30, while 30 with frames of 70 and
    // 55 gives 70.
    return Math.max(work, ...(await page.evaluate(() => frames50)))
  }

  const ticks = await repeat(RUNS, () => longestAfter(trade))
  const searches = await repeat(RUNS, async (at) => {
    // The words take turns, so each search differs from the one before. Frames from typing are
    // emptied before the tap.
    await front.getByRole('searchbox').fill(['号', '3类', '蜂蜜'][at % 3])
    return longestAfter(front.getByRole('button', { name: '搜索' }))
  })
  await it.close()
  return [
    { what: '3,000 categories: longest frame of a tick', runs: ticks, unit: 'ms', aim: 50 },
    { what: '3,000 categories: longest frame of a search', runs: searches, unit: 'ms', aim: 50 },
  ]
}
