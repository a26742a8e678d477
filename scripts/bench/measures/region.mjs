/*
 * Opens a market of 5,000 areas with slow answers and swipes through it 20 times. It counts long
 * frames from shortly before the areas arrive until the last swipe, in three runs with a new phone
 * each.
 */
import { repeat } from '../steps.mjs'

const MARKET = '/region/active/village_market/index?decoId=33&indexMark=1_0&showLevel=1&type=1'
const SWIPES = 20

async function slowFrames(phone) {
  const { page, cdp, open, close } = await phone({ delay: 1000 })
  await open(MARKET)
  // Count frames only after the app has started. The areas are still loading then.
  await page.evaluate(async () => {
    await bench.whenThere('.van-loading.waiting')
    await new Promise((resolve) => setTimeout(resolve, 300))
    window.slow = 0
    new PerformanceObserver((list) => (window.slow += list.getEntries().length)).observe({
      type: 'long-animation-frame',
    })
    await bench.whenThere('.tile')
  })
  // A touch that ends must have no points, so a call without `y` sends an empty list.
  const touch = (type, y) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
  for (let swipe = 0; swipe < SWIPES; swipe++) {
    await touch('touchStart', 700)
    // The finger moves from 700 up to 180 in nine steps.
    for (let y = 660; y > 120; y -= 60) await touch('touchMove', y)
    await touch('touchEnd')
    await page.waitForTimeout(200)
  }
  const slow = await page.evaluate(() => window.slow)
  await close()
  return slow
}

export default async (phone) => [
  {
    what: 'frames over 50 ms while a market of 5,000 areas opens and scrolls',
    runs: await repeat(3, () => slowFrames(phone)),
    aim: 0,
  },
]
