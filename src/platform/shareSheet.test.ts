import { afterEach, expect, test, vi } from 'vitest'
import { device } from './device'
import { Cancelled, saveImage } from './media'
import { share } from './share'
import { question } from './ui'

const sheet = vi.fn<(data: ShareData) => Promise<void>>()
const fails = (name: string) => sheet.mockRejectedValueOnce(new DOMException('', name))
const answer = async (value: boolean) => {
  await vi.waitFor(() => expect(question.value).not.toBeNull())
  ;(question.value as { answer(value: boolean): void }).answer(value)
}
Object.assign(navigator, { share: sheet, canShare: () => true })
Object.assign(device, { isIos: true })
vi.stubGlobal('fetch', async () => new Response(new Blob(['a'], { type: 'image/png' })))
afterEach(() => void sheet.mockReset())

test('a picture is handed to the sheet of an iPhone, after another tap where the first was too long ago', async () => {
  fails('NotAllowedError')
  const saved = saveImage('/poster.png', 'poster.png')
  await answer(true)
  await saved
  const [first, second] = sheet.mock.calls.map(([{ files }]) => files![0])
  expect([second, first.name, first.type]).toEqual([first, 'poster.png', 'image/png'])
})

test('what was ready is shared by the next tap, and whoever leaves the sheet or the question is told nothing', async () => {
  const card = { provider: 'weixin', scene: 'WXSceneSession', type: 0, href: 'https://shop.example/gift' } as const
  fails('NotAllowedError')
  const shared = share(card)
  await answer(true)
  await shared
  expect(sheet.mock.calls.map(([{ url }]) => url)).toEqual([card.href, card.href])

  fails('AbortError')
  await expect(share(card)).rejects.toBeInstanceOf(Cancelled)
  fails('NotAllowedError')
  const left = share(card)
  await Promise.all([answer(false), expect(left).rejects.toBeInstanceOf(Cancelled)])
})
