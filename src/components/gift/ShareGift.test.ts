/*
 * Drives the gift sheet against a fake server and tells from the requests whether the gift was
 * marked as sent. `asked` records the last path part of each request, and `giftShare` is the one
 * that marks the gift. `onCard` is replaced between taps, so the card request can succeed, fail or
 * outlast the page.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { Page, providePage } from '@/platform/page/page'
import { share } from '@/platform/share'
import ShareGift from './ShareGift.vue'

vi.mock('@/platform/share', () => ({ share: vi.fn(async () => {}) }))
afterEach(() => void vi.useRealTimers())

test('a gift is marked as sent only when its poster or card is ready, and not after its page has closed', async () => {
  vi.useFakeTimers()
  const page = new Page('/pages/index/index', {})
  const asked: string[] = []
  let onCard = () => {}
  vi.stubGlobal('fetch', async (address: string) => {
    const name = new URL(address).pathname.split('/').at(-1)!
    asked.push(name)
    if (name === 'getShareInfo') onCard()
    // The poster request gets this reply each time, so the poster is never ready.
    const late = { code: 255, state: 255, msg: '海报生成中' }
    const data = { responseId: 'p1', shareLink: 'https://shop.example/gift', goodsName: '雨伞' }
    return new Response(JSON.stringify(name === 'getSharePosterOSSurl' ? late : { code: 200, state: 200, data }))
  })
  const place = document.body.appendChild(document.createElement('div'))
  let sheet!: InstanceType<typeof ShareGift>
  const setup = () => (providePage(page), () => h(ShareGift, { ref: (it) => void (sheet = it as typeof sheet) }))
  createApp({ setup }).mount(place)
  await sheet.setShow({ orderSn: '1', orderGiftId: 1, createTime: '' })
  // Fake time moves only here, before the click and after it, to let pending work finish.
  async function tap(text: string) {
    await vi.advanceTimersByTimeAsync(1000)
    ;[...document.querySelectorAll('button')].find((button) => button.textContent.includes(text))!.click()
    await vi.advanceTimersByTimeAsync(3000)
  }

  await tap('生成海报')
  expect(asked).toEqual(['giftSharePoster', 'getSharePosterOSSurl'])
  // Throwing inside the fake `fetch` rejects its promise, as a lost connection does.
  onCard = () => {
    throw new TypeError('Failed to fetch')
  }
  await tap('微信')
  expect(asked).not.toContain('giftShare')
  onCard = () => {}
  await tap('微信')
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ href: 'https://shop.example/gift' }))
  // `splice(0)` also empties the list, so the last check sees only the requests of the last tap.
  expect(asked.splice(0)).toContain('giftShare')
  // The user leaves the page while the card is loading.
  onCard = () => void (page.closed = true)
  await tap('微信')
  expect(asked).toEqual(['getShareInfo'])
})
