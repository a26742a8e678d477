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
        if ((await photo.text()).startsWith('broken')) error(new Error('Failed to load the image.'))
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

test('photos are shrunk one after another; HEIC becomes a JPEG of any size, or is refused', async () => {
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
    '不支持HEIC照片，请选择JPG',
    files[4],
    { name: 'f.png', size: 5 },
  ])
  expect(work.most).toBe(1)
})
