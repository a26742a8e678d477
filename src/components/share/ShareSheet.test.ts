/*
 * Mounts a `ShareSheet` with a real `usePoster` whose drawing function waits for the test's
 * answer. Taps go through the visible button texts, and the results are read from one of two
 * exits: the mocked `share`, or the `shareVote` function of the host app. Mocks and storage are
 * cleared after each test, since the host's record would otherwise remain.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { share } from '@/platform/share'
import { storage } from '@/platform/storage'
import { Refusal } from '@/utils/request'
import { usePoster, type Poster } from './poster'
import ShareSheet from './ShareSheet.vue'

vi.mock('@/platform/share', () => ({ share: vi.fn(async () => {}) }))
afterEach(() => {
  vi.clearAllMocks()
  storage.clear()
})

/**
 * A timer runs after all pending promise callbacks, so Vue's updates and the poster's answers have
 * been handled by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

function mount(viaHost = false) {
  // Holds one entry per drawing, in the order of the requests. The tests can thus answer a later
  // request before an earlier one.
  const asked: { resolve: (poster: Poster) => void; reject: (failure: unknown) => void }[] = []
  const poster = usePoster(() => new Promise((resolve, reject) => asked.push({ resolve, reject })))
  const open = ref(true)
  const place = document.createElement('div')
  const given = { link: { href: 'https://shop.example/1' }, poster, viaHost }
  createApp(() =>
    h(ShareSheet, { ...given, modelValue: open.value, 'onUpdate:modelValue': (to) => (open.value = to) }),
  ).mount(place)
  async function tap(text: string) {
    await settled()
    ;[...place.querySelectorAll('button')].find((button) => button.textContent.includes(text))!.click()
    await settled()
  }
  return { asked, poster, open, place, tap }
}

test('the poster view shares nothing until a poster has loaded, and then always the newest one', async () => {
  const { asked, poster, place, tap } = mount()
  await tap('生成海报')
  await tap('微信好友')
  asked[0].reject(new Refusal({ state: 255, msg: '店铺已关闭', data: null }))
  await tap('微信好友')
  expect(place.textContent).toContain('店铺已关闭')

  await tap('重试')
  asked[1].resolve({ picture: '/first.png' })
  await settled()
  // `reload()` removes the first poster at once, so the next tap finds nothing to share while
  // request 2 is pending.
  void poster.reload()
  await tap('微信好友')
  expect(share).not.toHaveBeenCalled()

  // A poster that is dropped while it is shown loads again.
  poster.drop()
  // Gives the sheet time to notice the missing poster and to send request 3.
  await settled()
  asked[3].resolve({ picture: '/newest.png', imageUrl: '/newest-address' })
  // Request 2 is answered last but was cancelled by `drop()`, so its picture must not replace the
  // newest one.
  asked[2].resolve({ picture: '/overtaken.png' })
  await tap('微信朋友圈')
  expect(vi.mocked(share).mock.calls).toMatchObject([
    [{ type: 2, scene: 'WXSenceTimeline', imageUrl: '/newest-address' }],
  ])
})

test('inside the host app, that app does all sharing and saving', async () => {
  const shareVote = vi.fn()
  window.vUdevEdizoz = { shareVote }
  storage.set('saveAppInfo', { fromQelApp: 1, mobileType: 2 })
  const { asked, poster, open, tap } = mount(true)
  // The poster is requested before the sheet needs it. All four rounds below use this one drawing.
  void poster.reload()
  asked[0].resolve({ picture: '/poster.png' })
  for (const taps of [['微信好友'], ['微信朋友圈'], ['生成海报', '保存海报', '微信好友'], ['生成海报', '微信朋友圈']]) {
    // Opens the sheet again for each round, in case the previous one closed it.
    open.value = true
    for (const text of taps) await tap(text)
  }
  // Links fill the fifth argument and posters the sixth, so `webUrl || fileUrl` shows what was
  // sent. The types tell the targets apart: chat is 0 for a link but 1 for a poster.
  expect(shareVote.mock.calls.map(([type, , , , webUrl, fileUrl]) => [type, webUrl || fileUrl])).toEqual([
    [0, 'https://shop.example/1'],
    [3, 'https://shop.example/1'],
    [2, '/poster.png'],
    [1, '/poster.png'],
    [4, '/poster.png'],
  ])
  expect(share).not.toHaveBeenCalled()
  expect(asked).toHaveLength(1)
})
