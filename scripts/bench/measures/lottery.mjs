/*
 * Plays three kinds of lottery beside a list of 500 winners and counts the long frames until the
 * result pops up. Each play gets a new phone, three times over, so no earlier draw affects it. The
 * wheel and the light need one tap, the card needs a finger that rubs over its canvas.
 */
import { repeat } from '../steps.mjs'

const draw = ({ front }) => front.getByRole('button', { name: '立即抽奖' }).tap()

async function scratch({ front, cdp }) {
  const { x, y, width, height } = await front.locator('canvas').boundingBox()
  const touch = (type, ...touchPoints) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: x + 20, y: y + 20 })
  // The finger stays down until the marked element has content. Only then do the strokes begin.
  await front.locator('[aria-current]:not(:empty)').waitFor()
  // Strokes run 18 pixels apart and keep 20 from the edges. A canvas of 300 by 150 would get 7
  // strokes of 17 points, so 119 moves.
  for (let down = 20; down < height - 20; down += 18)
    for (let along = 20; along < width - 20; along += 16) await touch('touchMove', { x: x + along, y: y + down })
  await touch('touchEnd')
}

const PLAYS = [
  ['the light runs', 1, draw],
  ['the wheel spins', 2, draw],
  ['a card is scratched', 3, scratch],
]

export default async function lottery(phone) {
  const rows = []
  for (const [what, drawId, play] of PLAYS) {
    const runs = await repeat(3, async () => {
      const it = await phone({ count: 500 })
      // The inner path has its own query, so it is encoded whole.
      await it.open(`/demo/enter?to=${encodeURIComponent(`/standard/lottery/detail?drawId=${drawId}`)}`)
      await it.front.locator('.board > *').waitFor()
      await it.page.waitForTimeout(1500)
      await it.page.evaluate(() => {
        window.slow = 0
        // The popup opens after the animation, so its frames don't count.
        const counts = (list) => document.querySelector('.popup') || (window.slow += list.getEntries().length)
        new PerformanceObserver(counts).observe({ type: 'long-animation-frame' })
      })
      await play(it)
      await it.page.evaluate(() => bench.whenThere('.popup'))
      const slow = await it.page.evaluate(() => window.slow)
      await it.close()
      return slow
    })
    rows.push({ what: `frames over 50 ms while ${what}, beside 500 winners`, runs, aim: 0 })
  }
  return rows
}
