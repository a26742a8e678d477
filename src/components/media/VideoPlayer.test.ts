/*
 * Mounts the player inside a provided `Page` and plays the browser's part by hand. The first test
 * controls when `play()` is refused; the second overwrites what the video element reports about
 * its position and loading state.
 */
import { createApp, defineComponent, h, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { Page, providePage } from '@/platform/page/page'
import VideoPlayer from './VideoPlayer.vue'

test('no error occurs if the page closes before the browser has allowed or refused to play a muted video', async () => {
  const answers: ((failure: DOMException) => void)[] = []
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play')
  // Keeps the reject function of each `play()` call, so the test decides when a call fails. The
  // promises never resolve.
  play.mockImplementation(() => new Promise((_, refuse) => answers.push(refuse)))
  const app = createApp(
    defineComponent(() => {
      providePage(new Page('/extra/svideo/svideoPlay', {}))
      return () => h(VideoPlayer, { src: 'a.mp4', autoplay: true, playsOn: true })
    }),
  )
  app.mount(document.createElement('div'))
  answers[0](new DOMException('', 'NotAllowedError'))
  // The refusal of the first call must lead to a second one, which is still pending when the app
  // unmounts.
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  app.unmount()
  // An uncaught error would fail the test run.
  answers[1](new DOMException('', 'AbortError'))
  await new Promise((resolve) => setTimeout(resolve))
})

test('after two interruptions a video continues at its last position, not at the 0 reported by the phone', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  const box = document.createElement('div')
  createApp(
    defineComponent(() => {
      providePage(new Page('/ad_active/redPacket_detail', {}))
      return () => h(VideoPlayer, { src: 'a.mp4' })
    }),
  ).mount(box)
  const video = box.querySelector('video')!
  const tell = (currentTime: number, readyState: number) => {
    // Own properties hide the getters of the media element. They must be configurable, or the next
    // `tell` could not define them again.
    Object.defineProperties(video, {
      currentTime: { value: currentTime, configurable: true },
      readyState: { value: readyState, configurable: true },
    })
    video.dispatchEvent(new Event('timeupdate'))
  }
  tell(40, 4)
  // The second round matters because `tell(0, 0)` has by then reported position 0 with nothing
  // loaded. The address must still end in `#t=40`.
  for (const attempt of [1, 2]) {
    video.dispatchEvent(new Event('error'))
    await nextTick()
    box.querySelector<HTMLElement>('.failed button')!.click()
    expect(video.src, `${attempt}`).toMatch(/a\.mp4#t=40$/)
    tell(0, 0)
  }
})
