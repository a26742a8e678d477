import { encodeQuery, type Page, type ShareTarget } from '@/platform/page'
import { share } from '@/platform/share'
import { globalData } from '@/utils/globalData'
import { SCENES } from './send'

/** Shares the page. Its 'share' hook can return title, address and picture; missing ones come from the page itself. */
export function sharePage(page: Page, to: ShareTarget) {
  const { title = page.title.value, summary, path, query, imageUrl, success, fail } = page.fire('share', to)[0] ?? {}
  const address = path || [page.path, query ?? encodeQuery(page.query)].filter(Boolean).join('?')
  const href = globalData.apiUrl + address.replace(/^\//, '')
  share({ provider: 'weixin', scene: SCENES[to], type: 0, href, title, summary, imageUrl }).then(success, () =>
    fail?.(),
  )
}
