import { createApp, defineComponent, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { Page, providePage } from '@/platform/page/page'
import VideoPlayer from './VideoPlayer.vue'

test('a page can be left while the browser has not said whether its video may play silently', async () => {
  const answers: ((failure: DOMException) => void)[] = []
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play')
  play.mockImplementation(() => new Promise((_, refuse) => answers.push(refuse)))
  const app = createApp(
    defineComponent(() => {
      providePage(new Page('/extra/svideo/svideoPlay', {}))
      return () => h(VideoPlayer, { src: 'a.mp4', autoplay: true, playsOn: true })
    }),
  )
  app.mount(document.createElement('div'))
  answers[0](new DOMException('', 'NotAllowedError'))
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  app.unmount()
  // An uncaught error fails the run.
  answers[1](new DOMException('', 'AbortError'))
  await new Promise((resolve) => setTimeout(resolve))
})
