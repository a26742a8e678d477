/*
 * Loads all 500 rows of a history, then slides a row to the left by touch and finds the longest
 * frame of the slide. A loop in the page notes the time of each frame, and the script works out
 * the gaps afterwards.
 */
import { repeat, RUNS } from '../steps.mjs'

const PAGE = '/expackage/member/history'

export default async function historySlide(phone) {
  const it = await phone({ count: 500 })
  await it.open(`/demo/enter?to=${PAGE}`)
  await it.page.waitForURL(`**${PAGE}`)
  await it.page.evaluate(async () => {
    // Only the history's own rows: the recommendations below also have rows and a "more" button.
    await bench.whenThere('.rows > .rows-of-page')
    const list = document.querySelector('.rows').parentElement
    // The first page is already there, so the clicks start at page 2. Fifty pages of 10 make 500
    // rows.
    for (let pages = 2; pages <= 50; pages++) {
      list.querySelector('.more')?.click()
      await bench.whenThere(`.rows > .rows-of-page:nth-child(${pages}):not(.drawing)`)
    }
  })
  await it.page.waitForTimeout(2000)

  const touch = (type, ...touchPoints) => it.cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
  const longest = await repeat(RUNS, async (at) => {
    const row = it.front.locator('article').nth(at % 3)
    const y = (await row.boundingBox()).y + 50
    await it.page.evaluate(() => {
      const frames = (bench.frames = [])
      // `push` returns the new length, which is never 0, so the loop goes on until the next run
      // puts a new array into `bench.frames`.
      const note = (time) => frames.push(time) && bench.frames === frames && requestAnimationFrame(note)
      requestAnimationFrame(note)
    })
    await touch('touchStart', { x: 300, y })
    for (let x = 290; x > 180; x -= 10) await touch('touchMove', { x, y })
    await touch('touchEnd')
    await it.page.waitForTimeout(400)
    const frames = await it.page.evaluate(() => bench.frames)
    // A slide that did not open the row fails here instead of giving a good value.
    await row.locator('.left').waitFor()
    // After `slice(1)` each index points to the frame before. Times 0, 16 and 50 give gaps of 16
    // and 34, so the result is 34.
    return Math.max(...frames.slice(1).map((time, before) => time - frames[before]))
  })
  await it.close()
  return [{ what: 'history of 500 rows: longest frame while a row slides', runs: longest, unit: 'ms', aim: 50 }]
}
