/*
 * Tests when `StreamPlayer` plays, pauses and shows its cover. `openRoom` mounts the player on a
 * page of the router, with a simulated video element and stream. The tests then play the part of
 * the network through `connect` and the part of the user through the router.
 */
import { createApp, defineComponent, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { providePage } from '@/platform/page/page'
import { playStream } from '@/platform/stream'
import StreamPlayer from './StreamPlayer.vue'

// The mocked stream never gets ready by itself. It returns an empty function in place of the one
// that stops it.
vi.mock(import('@/platform/stream'), () => ({ playStream: vi.fn(() => () => {}) }))

/** Opens a live room on a phone that can play videos. */
function openRoom() {
  // Stands for the state of the video element. The mocked `play` and `pause` change it, and
  // `paused` reports it.
  let isPaused = true
  vi.spyOn(HTMLMediaElement.prototype, 'paused', 'get').mockImplementation(() => isPaused)
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(() => void (isPaused = true))
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(async () => void (isPaused = false))
  const page = router.relaunch('/extra/live/livePlay?live_id=1')!
  page.mounted = true
  const box = document.createElement('div')
  createApp(
    defineComponent(() => {
      // Provided by a parent component, because the player can only inject what an ancestor
      // provides.
      providePage(page)
      return () => h(StreamPlayer, { address: 'a.m3u8' })
    }),
  ).mount(box)
  // Calls `onReady` of the latest `playStream` call, as if the stream had connected or
  // reconnected.
  const connect = () => vi.mocked(playStream).mock.lastCall![2].onReady()
  return { page, box, connect, isPlaying: () => !isPaused }
}

test('a live stream pauses only while another one or a video page is on top, even if it reconnects meanwhile', () => {
  const { page, connect, isPlaying } = openRoom()
  connect()
  // Each path is paired with whether the stream goes on playing beneath that page.
  for (const [path, plays] of [
    ['/extra/svideo/myVideo', true],
    ['/extra/live/livePlay', false],
    ['/extra/svideo/svideoPlay', false],
  ] as const) {
    router.navigate(path)
    expect(isPlaying(), path).toBe(plays)
    // A reconnection must not start a stream that is paused under another page.
    connect()
    expect(isPlaying(), path).toBe(plays)
    router.back()
    expect(router.current).toBe(page)
    expect(isPlaying()).toBe(true)
  }
})

test('the cover disappears when the video plays, even if the phone refused to play at first', async () => {
  const { box, connect } = openRoom()
  // Only the next `play` is refused. Later calls use the mock from `openRoom` again.
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValueOnce(new DOMException('', 'AbortError'))
  connect()
  await vi.waitFor(() => expect(box.querySelector('.van-loading')).toBeTruthy())
  // The mocked `play` fires no events, so the test sends the one that a real video would.
  box.querySelector('video')!.dispatchEvent(new Event('playing'))
  await vi.waitFor(() => expect(box.querySelector('.stream > .picture')).toBeNull())
})
