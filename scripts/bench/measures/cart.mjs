/*
 * Measures the work that a tap causes in a cart of 200 lines, first on checkboxes, then on the
 * plus buttons of the same cart.
 */
import { median, repeat, RUNS } from '../steps.mjs'

export default async function cart(phone) {
  const it = await phone({ state: 'cart-of-200' })
  await it.open('/demo/enter?to=/pages/cart/cart')
  await it.page.waitForURL('**/pages/cart/cart')
  await it.page.evaluate(() => bench.whenThere('article'))
  await it.page.waitForTimeout(4000)
  const workOf = async (selector) => {
    // Taps later reuse these three places without looking again, so the lines have to stay where
    // they are.
    const places = await repeat(3, (at) => it.front.locator(selector).nth(at).boundingBox())
    // The extra first run only warms up; the median comes from the other seven.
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
      aim: 25,
    },
    {
      what: 'cart of 200 lines: work to show a step of a count',
      median: await workOf('article .plus'),
      unit: 'ms',
      aim: 25,
    },
  ]
  await it.close()
  return rows
}
