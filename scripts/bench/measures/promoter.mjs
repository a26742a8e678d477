/*
 * Measures two pages of a promoter. On the commission page it times how soon the first orders of a
 * period appear, with 20 and with 2,000 orders. On the goods page it loads 300 goods, turns on
 * batch mode and measures the work to tick one.
 */
import { median, repeat, RUNS } from '../steps.mjs'

const GOODS = 300

async function entered(phone, count, path) {
  const it = await phone({ count })
  await it.open(`/demo/enter?mobile=13800132000&to=${path}`)
  await it.page.waitForURL(`**${path}`)
  return it
}

/** Returns the milliseconds between a tap on a period and its first orders. */
async function firstOrders(phone, count) {
  const { page, close } = await entered(phone, count, '/extra/tshou/commission/commission')
  const tab = (name) => page.getByRole('tab', { name })
  const times = await repeat(RUNS, async () => {
    // Switch to a period without orders first. Otherwise the old rows would still be there and end
    // the timing at once.
    await tab('自定义').tap()
    await page.getByText('暂无订单').waitFor()
    // `void` keeps `evaluate` from waiting for the promise, which needs the tap that comes next.
    // The result is fetched from `window` afterwards.
    await page.evaluate(() => void (window.taken = bench.fromTap(['.promoter-order'])))
    await tab('上月').tap()
    return (await page.evaluate(() => window.taken))[0]
  })
  await close()
  return median(times)
}

async function tick(phone) {
  const { page, close } = await entered(phone, GOODS, '/extra/tshou/goods/list')
  await repeat(GOODS / 10, (at) =>
    page.evaluate((pages) => {
      const box = document.querySelector('.page-scroll')
      box?.scrollTo(0, box.scrollHeight)
      return bench.whenThere(`.rows-of-page:nth-child(${pages}):not(.drawing)`)
    }, at + 1),
  )
  await page.getByRole('button', { name: '批量操作' }).tap()
  // The last box is far down, so the whole list is loaded above it.
  const box = page.locator('.goods .check-mark:enabled').last()
  // This first tap is not measured. The runs then switch the same box back and forth.
  await box.tap()
  const costs = await repeat(RUNS, async () => {
    await page.evaluate(() => void (window.taken = bench.workOfTap()))
    await box.tap()
    return page.evaluate(() => window.taken)
  })
  await close()
  return median(costs)
}

export default async function promoter(phone) {
  const [few, many] = [await firstOrders(phone, 20), await firstOrders(phone, 2000)]
  return [
    {
      what: `first of 2,000 promoter orders (${many.toFixed(0)} ms) against 20 (${few.toFixed(0)} ms)`,
      median: many / few,
      aim: 2,
    },
    { what: `${GOODS} promoted goods: work to show a tick`, median: await tick(phone), unit: 'ms', aim: 17 },
  ]
}
