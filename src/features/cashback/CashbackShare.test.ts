/*
 * Mounts the share panel with stubbed share and promotion calls and clicks 微信, 生成海报 and 微信 in
 * turn. The two recorded `share` calls show that the same button first sends the link and, after
 * the poster exists, the picture.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { share } from '@/platform/share'
import appEvent from '@/utils/app-event'
import CashbackShare from './CashbackShare.vue'
import { readEntry } from './rules'

vi.mock('@/platform/share', () => ({ share: vi.fn(async () => {}) }))
vi.mock('@/api/promotion/front/cashback', () => ({
  cashbackShareWechat: async () => ({ state: 200, data: { title: '免单', subtitle: '', image: '/thumbnail.png' } }),
  cashbackSharePoster: async () => ({ state: 200, data: { fileUrl: '/poster.png' } }),
}))

test('sharing to WeChat sends the link, or the poster once it has been made', async () => {
  const shareVote = vi.spyOn(appEvent, 'shareVote')
  const place = document.createElement('div')
  const entry = readEntry({ activityId: '5' })
  createApp(() => h(CashbackShare, { entry, path: '/extra/freeQueue/list', modelValue: true })).mount(place)
  for (const name of ['微信', '生成海报', '微信']) {
    // Waiting one timer turn lets the promises of the mount or the previous click settle.
    // Otherwise the second 微信 could be clicked before the poster's address has arrived.
    await new Promise((resolve) => setTimeout(resolve))
    ;[...place.querySelectorAll('button')].find((button) => button.textContent.includes(name))!.click()
  }
  // Three clicks give two calls, because making the poster shares nothing.
  await vi.waitFor(() => expect(share).toHaveBeenCalledTimes(2))
  expect(vi.mocked(share).mock.calls).toMatchObject([
    [{ type: 0, imageUrl: '/thumbnail.png' }],
    [{ type: 2, imageUrl: '/poster.png' }],
  ])
  // The host app reads the poster's address from `fileUrl`.
  expect(shareVote.mock.lastCall).toMatchObject([{ type: 1, fileUrl: '/poster.png' }])
})
