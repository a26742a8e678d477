import type { IntegralSubLabel } from '@/api/integral/front/mall'
import { storage } from '@/platform/storage'
import type { DecoEntry } from '@/components/deco/types'

/** Reads a label's banners from JSON and renames their fields. Invalid JSON gives an empty list. */
export function readBanners(json: string | null | undefined): DecoEntry[] {
  try {
    const banners: Record<string, any>[] = JSON.parse(json || '[]')
    return banners
      .filter(({ imgUrl }) => imgUrl)
      .map(({ imgUrl, link_type, link_value, ...rest }) => ({
        ...rest,
        img: imgUrl,
        url_type: link_type,
        url: link_value,
      }))
  } catch {
    return []
  }
}

const BANNER_WIDTH = 710

/** Returns a banner's height in rpx. All banners have the same width. */
export const bannerHeight = ({ width, height }: Pick<DecoEntry, 'width' | 'height'>) =>
  width && height ? (BANNER_WIDTH * height) / width : 300

const ROW = 5

/** Returns the sub-labels for one or two full rows. With `more`, the last place is a link to all of them. */
export function subLabelTiles(children: IntegralSubLabel[]) {
  if (children.length < ROW) return { shown: children, more: false }
  const places = children.length < 2 * ROW ? ROW : 2 * ROW
  return { shown: children.slice(0, places - 1), more: true }
}

const GRANTED_AT = 'pointIsCookie'
const DAY = 86_400_000

/** Whether to show the opening picture (开屏图) now, once in 24 hours. Remembers the time if so. */
export function grantOpenScreen() {
  const now = Date.now()
  if (now - Number(storage.get(GRANTED_AT) ?? NaN) <= DAY) return false
  storage.set(GRANTED_AT, now)
  return true
}
