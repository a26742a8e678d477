/*
 * Swipes down a long home page of 60 blocks until its end and counts the long frames on the way.
 * Each of the three runs uses a new phone, so nothing is drawn or loaded beforehand.
 */
import { repeat } from '../steps.mjs'

export default async function scrolling(phone) {
  const runs = await repeat(3, async () => {
    const { page, cdp, open, close } = await phone({ state: 'long-home' })
    await open('/')
    await page.evaluate(() => bench.whenThere('.block:nth-child(60)'))
    await page.waitForTimeout(3000)
    await page.evaluate(() => {
      window.slow = 0
      new PerformanceObserver((list) => (window.slow += list.getEntries().length)).observe({
        type: 'long-animation-frame',
      })
    })
    const touch = (type, y) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 12, y }] : [] })
    // Returns how many pixels are still hidden below the screen.
    const rest = () =>
      page.evaluate(() => {
        const { scrollHeight, scrollTop, clientHeight } = document.querySelector('.page-scroll')
        return scrollHeight - scrollTop - clientHeight
      })
    // A few pixels are allowed, because `scrollTop` can be a fraction and the rest may not reach
    // exactly 0.
    while ((await rest()) > 5) {
      await touch('touchStart', 780)
      for (let y = 760; y > 100; y -= 40) await touch('touchMove', y)
      await touch('touchEnd')
      await page.waitForTimeout(250)
    }
    const slow = await page.evaluate(() => window.slow)
    await close()
    return slow
  })
  return [{ what: 'frames over 50 ms while scrolling 60 blocks with 400 pictures', runs, aim: 0 }]
}
