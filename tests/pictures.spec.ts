import sharp from 'sharp'
import { expect, front, test } from './fixtures'
import { addFromAlbum, expectToast, tap } from './support/hand'

test('a member’s portrait photos are uploaded upright, without freezing the page; a sixth photo is refused', async ({
  page,
  enter,
}, info) => {
  // Cameras store portrait photos sideways, with a tag that says how to turn them.
  const photo = info.outputPath('portrait.jpg')
  const noise = { type: 'gaussian', mean: 128, sigma: 30 } as const
  await sharp({ create: { width: 2400, height: 1800, channels: 3, background: 'black', noise } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toFile(photo)
  // Converting a photo of 3 MB to Base64 takes seconds on a cheap phone, so the app must not do it.
  await page.addInitScript(() => {
    const write = btoa
    window.btoa = (text) => {
      if (text.length > 100_000) throw new Error('a photo was written as a text')
      return write(text)
    }
  })
  const sizes: Promise<number[]>[] = []
  page.on('response', (response) => {
    if (!response.url().includes('oss/common/upload')) return
    sizes.push(response.json().then(({ data: { width, height } }) => [width, height]))
  })

  await enter('/report/index/index')
  await addFromAlbum(page, () => tap(page, /添加图片/), Array<string>(6).fill(photo))
  await expectToast(page, '最多选择5张')
  await expect(front(page).getByLabel('查看图片')).toHaveCount(5)
  expect(await Promise.all(sizes)).toEqual(Array(5).fill([1800, 2400]))
})

test('on an older phone the home page loads the pictures of the next screen, but not those further down', async ({
  page,
  enter,
}) => {
  await page.addInitScript(() => Reflect.deleteProperty(IntersectionObserver.prototype, 'scrollMargin'))
  await enter('/pages/index/index')
  const onNextScreen = front(page).locator('.store img').first()
  const furtherDown = front(page).getByRole('article').filter({ hasText: '高山小白菜' }).locator('img')
  await expect(onNextScreen).toHaveJSProperty('loading', 'eager')
  await expect(furtherDown).toHaveJSProperty('loading', 'lazy')
  await furtherDown.scrollIntoViewIfNeeded()
  await expect(furtherDown).toHaveJSProperty('loading', 'eager')
})
