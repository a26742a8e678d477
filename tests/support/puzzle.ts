import type { Page } from '@playwright/test'
import { front } from './phone'

/** Drags the piece into the gap of the picture, or `beside` pixels past it. */
export async function solvePuzzle(page: Page, beside = 0) {
  const scene = front(page).locator('.slider-captcha .scene')
  const picture = atob((await scene.getAttribute('src'))!.split(',')[1])
  const way = Number(/<path d="M(\d+) \d+h20/.exec(picture)![1]) + beside
  const slider = front(page).getByRole('slider')
  // Waits until the popup has opened and accepts touches.
  await slider.tap({ trial: true })
  const box = (await slider.boundingBox())!
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove', x: number) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: box.x + 20 + x, y: box.y + 20 }] })
  await touch('touchStart', 0)
  for (let step = 1; step <= 8; step++) await touch('touchMove', (way * step) / 8)
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}
