import { median, repeat, RUNS } from '../steps.mjs'

/** Milliseconds from the answered address to the first goods, and the script loaded by then in kB as it travels. */
async function firstGoods(phone, path, first) {
  const { page, open, close } = await phone({ first })
  // Asking the page any earlier would put the browser driver's own work into the measure.
  await Promise.all([page.waitForEvent('console', (line) => line.text() === 'painted'), open(path)])
  const result = await page.evaluate(async () => {
    const at = await bench.first
    const [{ responseStart }] = performance.getEntriesByType('navigation')
    const scripts = performance
      .getEntriesByType('resource')
      .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd < at)
    return { ms: at - responseStart, kB: scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000 }
  })
  await close()
  return result
}

export default async function start(phone) {
  const runs = await repeat(RUNS, async () => ({
    bare: await firstGoods(phone, '/bare/bare.html', '.goods'),
    // The first goods on the home tab are those of the seckill.
    home: await firstGoods(phone, '/', '.block .running'),
  }))
  const [bare, home] = ['bare', 'home'].map((page) => median(runs.map((run) => run[page].ms)))
  return [
    {
      what: 'script loaded before the home tab shows goods, compressed',
      median: median(runs.map((run) => run.home.kB)),
      unit: 'kB',
      aim: 130,
    },
    {
      what: `first goods on the home tab (${home.toFixed(0)} ms) against a bare page (${bare.toFixed(0)} ms)`,
      median: home / bare,
      aim: 1.5,
    },
  ]
}
