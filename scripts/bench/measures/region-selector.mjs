/*
 * Checks that the table of regions loads only when the selector opens, and then measures the
 * longest frame of a tick with all provinces unfolded. The first part looks into the text of the
 * loaded scripts, the second taps a different chip in each run and compares the times of the
 * frames.
 */
import { repeat, RUNS } from '../steps.mjs'

const PAGE = '/seller_logistics/index/test_wuliu'

export default async function regionSelector(phone) {
  const it = await phone({})
  await it.open(`/demo/enter?page=${PAGE}`)
  await it.front.getByRole('button', { name: '点击' }).waitFor()
  // Fetches each script that the page has loaded so far and counts those that contain a certain
  // city's name.
  const tables = () =>
    it.page.evaluate(async () => {
      const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'))
      const texts = await Promise.all(scripts.map(async ({ name }) => (await fetch(name)).text()))
      return texts.filter((text) => text.includes('石家庄市')).length
    })
  const early = await tables()
  await it.front.getByRole('button', { name: '点击' }).tap()
  await it.front.locator('.fold').first().waitFor()
  // This proves that the search can find the table. Without it, an early count of 0 could just
  // mean that the search no longer works.
  if (!(await tables())) throw new Error('the region table was not seen to load')
  await it.page.evaluate(() => document.querySelectorAll('.fold').forEach((fold) => fold.click()))
  await it.page.waitForTimeout(2000)

  const longest = await repeat(RUNS, async (at) => {
    const { x, y } = await it.front.locator('.chip-row button').nth(at).boundingBox()
    await it.page.evaluate(() => {
      const frames = (bench.frames = [])
      const note = (time) => frames.push(time) && bench.frames === frames && requestAnimationFrame(note)
      requestAnimationFrame(note)
    })
    await it.tap(x + 20, y + 10)
    await it.page.waitForTimeout(400)
    const frames = await it.page.evaluate(() => bench.frames)
    // Index 0 after `slice(1)` is the second frame, so `frames[before]` is the one just before it.
    // Times 0, 20 and 70 give 50.
    return Math.max(...frames.slice(1).map((time, before) => time - frames[before]))
  })
  await it.close()
  return [
    { what: 'region selector: tables loaded before it opens', median: early, unit: 'files', aim: 0 },
    {
      what: 'region selector, all provinces open: longest frame of a tick',
      runs: longest,
      unit: 'ms',
      aim: 50,
    },
  ]
}
