/*
 * Scrolls through a shop by touch until all 200 goods have been added, and counts the long frames
 * on the way. It runs three times, each on a new phone.
 */
import { repeat } from '../steps.mjs'

const GOODS = 200

export default async function shop(phone) {
  const runs = await repeat(3, async () => {
    const { page, cdp, open, close } = await phone({ count: GOODS })
    await open('/standard/store/shopHomePage?vid=101&goods_list=1')
    await page.evaluate(() => bench.whenThere('.shelf-card'))
    await page.waitForTimeout(2000)
    // Start counting only after the pause, so that the frames of the opening stay out.
    await page.evaluate(() => {
      window.slow = 0
      const count = (list) => (window.slow += list.getEntries().length)
      new PerformanceObserver(count).observe({ type: 'long-animation-frame' })
    })
    const touch = (type, y) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
    // The number of cards ends the loop, not the scroll position, because the list grows while it
    // scrolls.
    while (await page.evaluate((all) => document.querySelectorAll('.shelf-card').length < all, GOODS)) {
      await touch('touchStart', 700)
      for (let y = 660; y > 120; y -= 60) await touch('touchMove', y)
      await touch('touchEnd')
      await page.waitForTimeout(200)
    }
    const slow = await page.evaluate(() => window.slow)
    await close()
    return slow
  })
  return [{ what: `frames over 50 ms while scrolling ${GOODS} goods of a shop`, runs, aim: 0 }]
}
