/**
 * Counts the long frames while a bill's table fills and is swiped to its end in both directions.
 * The table's request is held back until the app is idle and the observer runs, then released.
 * Swipes go on until more than 500 rows are in the page, and the count is read before the phone
 * closes.
 */
export default async function bill(phone) {
  const { page, cdp, open, close } = await phone({ state: 'long-bill' })
  // Hold back the table's data until the app has started, so that only the table's frames count.
  let release
  // The route has to be set before the page opens, or the request could slip through.
  const started = new Promise((resolve) => (release = resolve))
  await page.route('**/billOrderBindList*', (route) => started.then(() => route.continue()))
  await open('/demo/enter?page=/seller_account/index/bill_detail')
  await page.getByText('结算订单信息').scrollIntoViewIfNeeded({ timeout: 60_000 })
  await page.waitForTimeout(2000)
  await page.evaluate(() => {
    window.slow = 0
    new PerformanceObserver((list) => (window.slow += list.getEntries().length)).observe({
      type: 'long-animation-frame',
    })
  })
  release()
  await page.waitForTimeout(1500)

  async function swipe(point) {
    const touch = (type, touchPoints) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
    await touch('touchStart', [point(0)])
    for (let step = 1; step <= 12; step++) await touch('touchMove', [point(step)])
    await touch('touchEnd', [])
    await page.waitForTimeout(200)
  }
  const rows = () => page.evaluate(() => document.querySelectorAll('[role=row]').length)
  for (let turn = 1; (await rows()) <= 500; turn++) {
    // Ends a run whose table stops growing, which would otherwise swipe forever.
    if (turn > 150) throw new Error('The table does not reach its end')
    await swipe((step) => ({ x: 200, y: 720 - step * 50 }))
    // Every fifth turn goes sideways: turn 5 moves the finger left from 340 to 52, turn 10 back
    // from 50 to 338.
    if (turn % 5 === 0) await swipe((step) => ({ x: turn % 10 ? 340 - step * 24 : 50 + step * 24, y: 500 }))
  }
  const slow = await page.evaluate(() => window.slow)
  await close()
  return [{ what: 'frames over 50 ms while a bill of 500 orders opens and scrolls both ways', median: slow, aim: 0 }]
}
