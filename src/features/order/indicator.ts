import type { Page } from '@/platform/page'
import { loading } from '@/platform/ui'

/** The loading indicator of one page: it goes when the page is left, whatever is still awaited. */
export function showLoading(page: Page, text: string, { mask = true, after = 0 } = {}) {
  let end = () => {}
  const cancel = page.timeout(() => void (end = loading(text, { mask })), after)
  const stop = () => {
    cancel()
    end()
  }
  const ends = [page.on('hide', stop), page.on('unload', stop)]
  return () => {
    stop()
    ends.forEach((forget) => forget())
  }
}
