/*
 * Makes a large noisy JPEG, hands it to the page through the real file chooser, and drags it in
 * the cropper with touch events. While the finger moves, a loop inside the page records the
 * longest time between two frames.
 */
import sharp from 'sharp'
import { repeat, RUNS } from '../steps.mjs'

export default async function documentCrop(phone) {
  const noise = { type: 'gaussian', mean: 128, sigma: 12 }
  const buffer = await sharp({ create: { width: 4000, height: 3000, channels: 3, noise } })
    .jpeg()
    .toBuffer()
  const it = await phone()
  const { page, front } = it
  await it.open('/demo/enter?page=/seller_shops/info/edit')
  await front.getByRole('button', { name: '添加图片' }).tap()
  // The wait must start before the tap, or the chooser's event could pass unheard.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册选择' }).tap()
  await (await chooser).setFiles({ name: 'licence.jpg', mimeType: 'image/jpeg', buffer })
  // A trial tap presses nothing. It only waits until the button can be tapped, which shows that
  // the cropper is ready.
  await page.getByRole('button', { name: '旋转' }).tap({ trial: true, timeout: 60_000 })
  await page.waitForTimeout(1000)

  const finger = (type, ...touchPoints) => it.cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
  const longest = await repeat(RUNS, async (at) => {
    // This promise is not awaited here, because the loop ends only when the finger lifts, and the
    // touches below must run meanwhile.
    const gap = page.evaluate(async () => {
      let [most, lifted] = [0, false]
      addEventListener('pointerup', () => (lifted = true), { once: true, capture: true })
      for (let before = await new Promise(requestAnimationFrame); !lifted;) {
        const now = await new Promise(requestAnimationFrame)
        ;[most, before] = [Math.max(most, now - before), now]
      }
      return most
    })
    await finger('touchStart', { x: 190, y: 400 })
    // Even runs drag 100 pixels to the left and odd runs 100 to the right, so the photo doesn't
    // drift away over the runs.
    for (let way = 5; way <= 100; way += 5) await finger('touchMove', { x: 190 + (at % 2 ? way : -way), y: 400 })
    await finger('touchEnd')
    return gap
  })
  await it.close()
  return [
    {
      what: 'a photo of 4000 by 3000: longest frame while it is dragged in the cropper',
      runs: longest,
      unit: 'ms',
      aim: 50,
    },
  ]
}
