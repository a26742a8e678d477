/*
 * Mounts the review page with a mocked `http`, loses the response to a tap on a tab, and then
 * checks that the retry loads that tab's reviews.
 */
import { createApp, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { http, TransportFailure } from '@/platform/http'
import { Page, providePage } from '@/platform/page/page'
import Evaluation from './evaluation.vue'

vi.mock('@/platform/http', { spy: true })

test('after a lost response, the reviews that arrive at last belong to the marked tab', async () => {
  let isLost = false
  vi.mocked(http).mockImplementation(async ({ data }) => {
    if (isLost) throw new TransportFailure('')
    // The text depends on the requested type, so what the page shows reveals which tab the request
    // was made for.
    const content = (data as { type: string }).type === 'low' ? 'too sour' : 'very sweet'
    return { status: 200, data: { state: 200, data: { list: [{ content, score: 1 }] } } }
  })
  const page = new Page('/standard/product/evaluation', { productId: '1' })
  const place = document.createElement('div')
  createApp({ setup: () => (providePage(page), () => h(Evaluation)) }).mount(place)
  const shows = (text: string) => vi.waitFor(() => expect(place.textContent).toContain(text))
  await shows('very sweet')

  isLost = true
  const tab = [...place.querySelectorAll('button')].find((button) => button.textContent?.includes('差评'))!
  tab.click()
  await shows('重试')
  isLost = false
  // Retries through the page, not by another tap, so the type has to come from the page's own
  // state. If that had stayed at the former tab, 'very sweet' would come back under the marked
  // '差评'.
  page.renew()
  await shows('too sour')
  expect(place.querySelector('[aria-pressed=true]')?.textContent).toContain('差评')
})
