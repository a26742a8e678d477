import type { Page } from '@/platform/page'
import { loading } from '@/platform/ui'

/** The loading indicator for as long as this page is in front. Taps pass: the buyer can always leave. */
export function showLoading(page: Page): () => void {
  const show = () => loading('', { mask: false })
  let end = show()
  const ends = [
    page.on('hide', () => end()),
    page.on('show', () => {
      end()
      end = show()
    }),
    page.on('unload', () => end()),
  ]
  return () => {
    end()
    ends.forEach((stop) => stop())
  }
}
