import { encodeQuery, type Page, type ShareTarget } from '@/platform/page'
import { share } from '@/platform/share'
import { globalData } from '@/utils/globalData'
import { SCENES } from './send'

/** Shares what the page answers to 'share'; for all that it leaves out, the page's own address and title stand. */
export function sharePage(page: Page, to: ShareTarget) {
  const { title = page.title.value, summary, path, query, imageUrl, success, fail } = page.fire('share', to)[0] ?? {}
  const address = path || [page.path, query ?? encodeQuery(page.query)].filter(Boolean).join('?')
  const href = globalData.apiUrl + address.replace(/^\//, '')
  share({ provider: 'weixin', scene: SCENES[to], type: 0, href, title, summary, imageUrl }).then(success, () =>
    fail?.(),
  )
}
