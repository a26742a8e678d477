import { expect, test, vi } from 'vitest'
import { shrinkPhoto } from './pictures'

interface Order {
  mimeType: string
  success(small: Blob): void
  error(failure: Error): void
}

const work = vi.hoisted(() => ({ now: 0, most: 0 }))
vi.mock('compressorjs', () => ({
  default: class {
    constructor(photo: Blob, { mimeType, success, error }: Order) {
      work.most = Math.max(work.most, ++work.now)
      setTimeout(async () => {
        work.now--
        const text = await photo.text()
        if (text.startsWith('endless')) return
        if (text.startsWith('broken')) error(new Error('Failed to load the image.'))
        else success(new Blob(['small'], { type: mimeType === 'auto' ? photo.type : mimeType }))
      })
    }
  },
}))

const album = new Map<string, Blob>()
vi.stubGlobal('fetch', async (path: string) => new Response(album.get(path)))
function photo(name: string, type: string, content: string) {
  album.set(name, new Blob([content], { type }))
  return { name, path: name, size: content.length }
}
const large = 'x'.repeat(400_001)

test('photos are shrunk one at a time; HEIC becomes JPEG, or is refused if that fails', async () => {
  const files = [
    photo('a.jpg', 'image/jpeg', large),
    photo('b.heic', 'image/heic', 'few'),
    photo('c.jpg', 'image/jpeg', `broken${large}`),
    photo('d.heic', 'image/heif', 'broken'),
    photo('e.gif', 'image/gif', large),
    photo('f.png', 'image/png', large),
  ]
  const sent = await Promise.all(files.map((file) => shrinkPhoto(file).catch(({ message }) => message)))
  expect(sent).toMatchObject([
    { name: 'a.jpg', size: 5 },
    { name: 'b.jpg', size: 5 },
    files[2],
    '照片格式不支持，请换一张或改用截图',
    files[4],
    { name: 'f.png', size: 5 },
  ])
  expect(work.most).toBe(1)
})

test('a photo that takes too long to shrink is uploaded as it is, and the next one is shrunk', async () => {
  vi.useFakeTimers()
  const endless = photo('g.jpg', 'image/jpeg', `endless${large}`)
  const sent = Promise.all([endless, photo('h.jpg', 'image/jpeg', large)].map(shrinkPhoto))
  await vi.advanceTimersByTimeAsync(40_000)
  vi.useRealTimers()
  expect(await sent).toMatchObject([endless, { name: 'h.jpg', size: 5 }])
})
