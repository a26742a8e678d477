/*
 * Runs sharing, saving and downloading against a fake share sheet and a fake `fetch`. The device
 * counts as an iPhone that can share files, so pictures reach `sheet`, until the last test
 * switches to a browser that downloads. `fails` queues one refusal of the sheet, and `answer` then
 * responds to the question that follows it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { device } from './device'
import { downloadFile } from './http'
import { Cancelled, saveImage } from './media'
import { share } from './share'
import { question, shownToast } from './ui'

const sheet = vi.fn<(data: ShareData) => Promise<void>>()
const fails = (name: string) => sheet.mockRejectedValueOnce(new DOMException('', name))
const answer = async (value: boolean) => {
  // The question appears only after the first attempt has been rejected, so the answer has to wait
  // for it.
  await vi.waitFor(() => expect(question.value).not.toBeNull())
  ;(question.value as { answer(value: boolean): void }).answer(value)
}
Object.assign(navigator, { share: sheet, canShare: () => true })
Object.assign(device, { isIos: true })
const host = vi.fn<typeof fetch>(async () => new Response(new Blob(['a'], { type: 'image/png' })))
vi.stubGlobal('fetch', host)
afterEach(() => {
  sheet.mockReset()
  host.mockReset()
  vi.restoreAllMocks()
})

test('an iPhone gets the picture in its share sheet, after a second tap if the first was too long ago', async () => {
  fails('NotAllowedError')
  const saved = saveImage('/poster.png', 'poster.png')
  await answer(true)
  await saved
  // The retry passes the same data on. Without a second call, `second` would be undefined and the
  // comparison would fail.
  const [first, second] = sheet.mock.calls.map(([{ files }]) => files![0])
  expect([second, first.name, first.type]).toEqual([first, 'poster.png', 'image/png'])
})

test('a link is shared after a second tap if the phone demands one; cancelling throws only `Cancelled`', async () => {
  const card = { provider: 'weixin', scene: 'WXSceneSession', type: 0, href: 'https://shop.example/gift' } as const
  fails('NotAllowedError')
  const shared = share(card)
  await answer(true)
  await shared
  expect(sheet.mock.calls.map(([{ url }]) => url)).toEqual([card.href, card.href])

  // Closing the sheet gives an AbortError. It must come out as `Cancelled`, which `share` rethrows
  // instead of copying the link.
  fails('AbortError')
  await expect(share(card)).rejects.toBeInstanceOf(Cancelled)
  fails('NotAllowedError')
  const left = share(card)
  // The expectation is attached before the answer arrives, so the rejection of `left` never goes
  // unhandled.
  await Promise.all([answer(false), expect(left).rejects.toBeInstanceOf(Cancelled)])
})

test('a picture that was shown before can be saved, although its cached copy is not readable', async () => {
  // Only a request with cache "reload" succeeds; others fail as an unreadable cached copy does.
  host.mockImplementation(async (_, { cache } = {}) => {
    if (cache !== 'reload') throw new TypeError('Failed to fetch')
    return new Response(new Blob(['a'], { type: 'image/png' }))
  })
  await saveImage('/shown.png')
  const { filePath } = await downloadFile('/shown.png')
  await saveImage(filePath)
  expect(sheet).toHaveBeenCalledTimes(2)
})

test('a download without a response fails after a minute', async () => {
  vi.useFakeTimers()
  host.mockImplementation(
    (_, { signal } = {}) =>
      new Promise((_, reject) => {
        // A signal that is already aborted fires no further event, so without this check the
        // promise would stay pending.
        if (signal!.aborted) reject(new DOMException('', 'AbortError'))
        signal!.onabort = () => reject(new DOMException('', 'AbortError'))
      }),
  )
  const outcome = vi.fn()
  downloadFile('/bill.xlsx').catch(outcome)
  await vi.advanceTimersByTimeAsync(60_000)
  vi.useRealTimers()
  expect(outcome).toHaveBeenCalled()
})

test('a poster is shared as a file; a link without a title is shared without the text "null"', async () => {
  const card = { provider: 'weixin', scene: 'WXSceneSession' } as const
  await share({ ...card, type: 2, imageUrl: '/poster.png' })
  // Without file support the second call falls back to a link, whose `url` is the picture's
  // address as there is no `href`.
  vi.spyOn(navigator, 'canShare').mockReturnValueOnce(false)
  await share({ ...card, type: 2, imageUrl: '/poster.png' })
  await share({ ...card, type: 0, href: 'https://shop.example/', title: null, summary: null, imageUrl: '/a.png' })
  // `toEqual` ignores undefined properties, so a missing title passes, while null or "null" would
  // fail.
  expect(sheet.mock.calls).toEqual([
    [{ files: [expect.any(File)] }],
    [{ url: '/poster.png' }],
    [{ url: 'https://shop.example/' }],
  ])
})

// An agent with "; wv)" is refused unless a lowercase letter stands right before "Browser":
// "VivoBrowser" passes, "MQQBrowser" does not. "MicroMessenger" is refused even without "wv".
test.each([
  ['Chrome/120.0 Mobile Safari/537.36', true],
  ['(Linux; Android 13; V2241A; wv) Version/4.0 Chrome/120.0 VivoBrowser/20.1', true],
  ['Version/4.0 Chrome/120.0 Mobile Safari/537.36 MicroMessenger/8.0.47', false],
  ['(Linux; Android 13; V2241A; wv) Version/4.0 Chrome/120.0', false],
  ['(Linux; Android 13; V2241A; wv) Version/4.0 Chrome/120.0 MQQBrowser/6.2 QQ/9.0', false],
])('the browser "%s" can save a picture: %s', async (agent, isSaved) => {
  vi.spyOn(device, 'isIos', 'get').mockReturnValue(false)
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const outcome = await saveImage('/poster.png').catch((failure) => failure)
  // A refusal is thrown before the link is created, hence no click.
  expect([download.mock.calls.length, outcome]).toEqual(
    isSaved ? [1, undefined] : [0, expect.objectContaining({ name: 'Cancelled' })],
  )
  expect(shownToast.value?.text).toBe(isSaved ? undefined : '请在浏览器中打开后保存')
})
