import type { Locator } from '@playwright/test'

/** The finger rests before it lifts: after a flick, the browser would use the next tap to stop the scroll. */
const REST_MS = 200

export async function swipeLeft(row: Locator) {
  await row.tap({ trial: true })
  const { x, y, width } = (await row.boundingBox())!
  const finger = await row.page().context().newCDPSession(row.page())
  const at = (way: number) => [{ x: x + width - 60 - way, y: y + 30 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  for (let way = 20; way <= 200; way += 30)
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(way) })
  await row.page().waitForTimeout(REST_MS)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}
