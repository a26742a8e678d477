import { median, repeat, RUNS } from '../steps.mjs'

/** As on a weak network; the answered address counts from its first byte, so its own way is left out. */
const FAR_MS = 150

/** Milliseconds from the answered address to the first goods, and the script loaded by then in kB as it travels. */
async function firstGoods(phone, path, first, latency) {
  const { page, cdp, open, close } = await phone({ first })
  if (latency) {
    await cdp.send('Network.enable')
    const speed = { downloadThroughput: -1, uploadThroughput: -1 }
    await cdp.send('Network.emulateNetworkConditions', { offline: false, latency, ...speed })
  }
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
  const rows = []
  for (const latency of [0, FAR_MS]) {
    const runs = await repeat(RUNS, async () => ({
      bare: await firstGoods(phone, '/bare/bare.html', '.goods', latency),
      // The first goods on the home tab are those of the seckill.
      home: await firstGoods(phone, '/', '.block .running', latency),
    }))
    const [bare, home] = ['bare', 'home'].map((page) => median(runs.map((run) => run[page].ms)))
    if (!latency)
      rows.push({
        what: 'script loaded before the home tab shows goods, compressed',
        runs: runs.map((run) => run.home.kB),
        unit: 'kB',
        aim: 85,
      })
    rows.push({
      what: `first goods on the home tab (${home.toFixed(0)} ms) against a bare page (${bare.toFixed(0)} ms)${latency ? `, answers ${latency} ms late` : ''}`,
      median: home / bare,
      runs: runs.map((run) => run.home.ms / run.bare.ms),
      aim: latency ? 2.2 : 1.85,
    })
  }
  return rows
}
