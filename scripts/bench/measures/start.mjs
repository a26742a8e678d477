import { median, repeat, RUNS } from '../steps.mjs'

/** Delay of every response on a slow network. Times start at the first byte of the page, after its own delay. */
const FAR_MS = 150

/** Returns the milliseconds until the first products are drawn, and the kB of compressed script loaded by then. */
async function firstGoods(phone, path, first, latency) {
  const { page, cdp, open, close } = await phone({ first })
  if (latency) {
    await cdp.send('Network.enable')
    const speed = { downloadThroughput: -1, uploadThroughput: -1 }
    await cdp.send('Network.emulateNetworkConditions', { offline: false, latency, ...speed })
  }
  // Don't query the page before this moment: the queries would slow down the start.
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
      // The seckill (秒杀) shows the first products on the home tab.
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
