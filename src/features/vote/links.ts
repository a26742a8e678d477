/*
 * Opens or copies links that come with campaigns and entries. `openPictureLink` decides by the
 * host: links to this app open as its own pages, others in the webview page.
 */
import { hostOf, sites } from '@/utils/sites'
import { openOwnPage } from '@/components/deco/webLinks'
import { webAddress } from '@/components/media/webAddress'
import { copyText } from '@/platform/clipboard'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'

/** Whether a link leads to this app. Applicants type these links, so only the parsed host counts. */
export const isOwnLink = (link: string) => sites.own.includes(hostOf(webAddress(link.trim())))

/**
 * Does nothing if `webAddress` finds no usable address. Encoding keeps the `?` and `&` of the
 * address inside the one `url` value.
 */
export function openWebPage(address: string) {
  if (webAddress(address))
    router.navigate({ path: '/pages/index/webview', query: { url: encodeURIComponent(address) } })
}

/**
 * `new URL` ignores spaces around the link, and throws if it has no scheme. The part after `#` is
 * not passed on: `/a?b=1#c` gives `/a?b=1`.
 */
export function openOwnLink(link: string) {
  const { origin, pathname, search } = new URL(link)
  openOwnPage(origin + pathname + search)
}

export function openPictureLink(link?: string | null) {
  if (!link) return
  if (isOwnLink(link)) openOwnLink(link)
  else openWebPage(link.trim())
}

/**
 * The second handler takes the rejection, so callers get a fulfilled promise even if copying
 * fails.
 */
export const copyLink = (link: string) =>
  copyText(link).then(
    () => toast('链接复制成功'),
    () => toast('复制失败'),
  )
