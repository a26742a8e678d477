/**
 * Measures how fast the app starts, opens pages, grows lists, scrolls and answers taps, and how
 * much memory it keeps. Each measure gets `phone`, opens one or more phones with the state it
 * needs, repeats an action and closes them. It returns rows with a median and the aim that this
 * should not exceed. Pauses between the steps keep the work of one step out of the figures of the
 * next, so shortening them changes the results.
 */
const RUNS = 7

/**
 * Sorts a copy, so the caller's order stays. Of 7 values it takes the fourth, of an even count the
 * upper of the middle two.
 */
const median = (values) => [...values].sort((a, b) => a - b)[values.length >> 1]

/**
 * Runs one after the other, because parallel runs would compete for the processor. `run` gets its
 * index, so that it can vary its target.
 */
async function repeat(times, run) {
  const results = []
  for (let at = 0; at < times; at++) results.push(await run(at))
  return results
}

const LIST = '/standard/product/list'
const DETAIL = '.app-page[data-path="/standard/product/detail"]'
/**
 * The last wait lets the work of opening the list end before the caller starts to measure.
 */
const openList = async ({ open, page }) => {
  await open(`/demo/enter?to=${LIST}`)
  await page.waitForURL(`**${LIST}`)
  await page.evaluate(() => bench.whenThere('article'))
  await page.waitForTimeout(1500)
}
/**
 * Takes turns among the first four goods: index 4 taps the first one again. The place is read for
 * each tap, as the list may have moved.
 */
async function tapGoods({ front, tap }, at) {
  const { x, y } = await front
    .locator('article')
    .nth(at % 4)
    .boundingBox()
  await tap(x + 60, y + 40)
}
const goBack = ({ front }) => front.getByRole('button', { name: '返回' }).first().tap()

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
    // Both times count from the start of the navigation, so the wait for the server drops out:
    // goods at 640 ms and an answer at 40 ms give 600 ms.
    return { ms: at - responseStart, kB: scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000 }
  })
  await close()
  return result
}

async function start(phone) {
  // Each turn loads both pages, so that a busy spell of the machine affects both sides of the
  // comparison. Medians of 900 and 600 ms give 1.5, which just meets the aim.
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

async function goodsPage(phone) {
  const it = await phone()
  await openList(it)
  // Makes eight runs and drops the first, which carries the cost of opening the page for the first
  // time.
  const [, ...runs] = await repeat(RUNS + 1, async (at) => {
    const [frame, full] = await it.about(() => tapGoods(it, at), 'fromTap', [DETAIL, `${DETAIL} footer`])
    await it.page.waitForTimeout(1000)
    await goBack(it)
    await it.page.waitForTimeout(800)
    return { frame, full }
  })
  await it.close()
  return [
    {
      what: 'from a tap on a goods to the new page',
      median: median(runs.map(({ frame }) => frame)),
      unit: 'ms',
      aim: 100,
    },
    {
      what: 'from a tap on a goods to its whole first screen, opened before',
      median: median(runs.map(({ full }) => full)),
      unit: 'ms',
      aim: 100,
    },
  ]
}

/**
 * Divides late costs by early ones, so that work growing with the length of the list shows: 12
 * against 10 gives 1.2, the most allowed.
 */
async function longList(phone) {
  const it = await phone({ slower: 1, count: 10_000 })
  await openList(it)
  // Turn 0 appends page 2, so `costs[n]` belongs to page n + 2, and index 95 is page 97.
  const costs = await repeat(104, async (at) => {
    const before = await it.worked()
    await it.page.evaluate((rows) => {
      const page = document.querySelector('.page-scroll')
      page.scrollTop = page.scrollHeight
      return bench.whenThere(`.rows-of-page:nth-child(${rows})`)
    }, at + 2)
    // Work that follows the drawing still counts for this turn, not for the next one.
    await it.page.waitForTimeout(50)
    return (await it.worked()) - before
  })
  await it.close()
  // Pages 2 to 8 and 97 to 103: one alone would measure chance.
  return [
    {
      what: 'work to append page 100 of a goods list against page 2',
      median: median(costs.slice(95, 102)) / median(costs.slice(0, 7)),
      aim: 1.2,
    },
  ]
}

async function memory(phone) {
  // Without machine code, of which the browser goes on making more.
  const it = await phone({ slower: 1, flags: ['--js-flags=--no-opt --no-maglev --no-sparkplug'] })
  await openList(it)
  // Collects garbage first, so that the figure holds what is still in use and not what merely
  // awaits collection.
  const used = async () => {
    await it.page.waitForTimeout(1000)
    await it.cdp.send('HeapProfiler.collectGarbage')
    return (await it.cdp.send('Runtime.getHeapUsage')).usedSize
  }
  const round = async () => {
    await repeat(200, async (at) => {
      await it.about(() => tapGoods(it, at), 'fromTap', [`${DETAIL} footer`])
      await it.page.waitForTimeout(250)
      await goBack(it)
      await it.page.waitForTimeout(50)
    })
    return used()
  }
  // The rounds run in this order on the same phone, so the second figure follows 400 pages. 40 MB
  // and then 44 MB would give 1.1 and miss the aim.
  const [first, second] = [await round(), await round()]
  await it.close()
  return [{ what: 'memory after 400 pages opened and closed against 200', median: second / first, aim: 1.05 }]
}

async function scrolling(phone) {
  const runs = await repeat(3, async () => {
    const { page, cdp, open, close } = await phone({ state: 'long-home' })
    await open('/')
    await page.evaluate(() => bench.whenThere('.block:nth-child(60)'))
    await page.waitForTimeout(3000)
    // Starts counting after the page has settled. The observer does not ask for earlier entries,
    // so long frames from opening stay out.
    await page.evaluate(() => {
      window.slow = 0
      new PerformanceObserver((list) => (window.slow += list.getEntries().length)).observe({
        type: 'long-animation-frame',
      })
    })
    // A touch ends with an empty list of points, hence the call without `y`.
    const touch = (type, y) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 12, y }] : [] })
    const rest = () =>
      page.evaluate(() => {
        const { scrollHeight, scrollTop, clientHeight } = document.querySelector('.page-scroll')
        return scrollHeight - scrollTop - clientHeight
      })
    // Each swipe moves the finger from 780 up to 120. A few pixels are tolerated, because scroll
    // positions can be fractions and the rest may not reach exactly 0.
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
  return [{ what: 'frames over 50 ms while scrolling 60 blocks with 400 pictures', median: median(runs), aim: 0 }]
}

async function cart(phone) {
  const it = await phone({ state: 'cart-of-200' })
  await it.open('/demo/enter?to=/pages/cart/cart')
  await it.page.waitForURL('**/pages/cart/cart')
  await it.page.evaluate(() => bench.whenThere('article'))
  await it.page.waitForTimeout(4000)
  const workOf = async (selector) => {
    // These places are read once, so the taps must not move the lines.
    const places = await repeat(3, (at) => it.front.locator(selector).nth(at).boundingBox())
    // Eight taps take turns among three places, and the first tap is dropped. Indexes 0, 3 and 6
    // hit the same checkbox, so ticking and unticking both count.
    const [, ...runs] = await repeat(RUNS + 1, async (at) => {
      const { x, y, width, height } = places[at % 3]
      const ms = await it.about(() => it.tap(x + width / 2, y + height / 2), 'workOfTap')
      await it.page.waitForTimeout(1200)
      return ms
    })
    return median(runs)
  }
  const rows = [
    {
      what: 'cart of 200 lines: work to show a tick',
      median: await workOf('article [role=checkbox]'),
      unit: 'ms',
      aim: 17,
    },
    {
      what: 'cart of 200 lines: work to show a step of a count',
      median: await workOf('article .plus'),
      unit: 'ms',
      aim: 17,
    },
  ]
  await it.close()
  return rows
}

export const measures = { start, 'goods-page': goodsPage, 'long-list': longList, memory, scrolling, cart }
