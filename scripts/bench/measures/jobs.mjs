/*
 * Measures two parts of the job pages, each on its own phone. One opens a job while every answer
 * is late and times its facts. The other types a search over 100 orders and counts the long
 * frames.
 */
import { repeat } from '../steps.mjs'

const DELAY = 1000
const ORDERS = 100

async function facts(phone) {
  const { page, front, open, close } = await phone({ delay: DELAY })
  await open('/demo/enter?page=/wc/zone/index')
  const runs = await repeat(3, async () => {
    const card = await front.locator('.job').first().elementHandle()
    // Click and clock both run in the page, so the time of the driver's own messages doesn't
    // count.
    const ms = await card.evaluate(async (element) => {
      const start = performance.now()
      element.click()
      await bench.whenThere('[data-path="/wc/job/detail"] .fact-row')
      return performance.now() - start
    })
    await page.goBack()
    // The old page must be gone, or the next run would find its facts at once and measure almost
    // nothing.
    await page.locator('[data-path="/wc/job/detail"]').waitFor({ state: 'detached' })
    // Twice the delay gives answers that are still on their way time to arrive before the next
    // run.
    await page.waitForTimeout(2 * DELAY)
    return ms
  })
  await close()
  // The aim of 1,500 ms leaves room for one late answer, but not for two that wait for each other.
  return {
    what: `a job's facts with every answer ${DELAY} ms late`,
    runs,
    unit: 'ms',
    aim: 1.5 * DELAY,
  }
}

async function search(phone) {
  const { page, front, open, close } = await phone({ count: ORDERS })
  await open('/demo/enter?page=/wc/mine/orders')
  await front.locator('.record').first().waitFor()
  await front.getByRole('searchbox').focus()
  await page.waitForTimeout(2000)
  await page.evaluate(() => {
    window.slow = 0
    new PerformanceObserver((list) => (window.slow += list.getEntries().length)).observe({
      type: 'long-animation-frame',
    })
  })
  await page.keyboard.type('wo0001', { delay: 300 })
  const slow = await page.evaluate(() => window.slow)
  await close()
  return { what: `frames over 50 ms while six keys search ${ORDERS} job orders`, median: slow, aim: 0 }
}

export default async (phone) => [await facts(phone), await search(phone)]
