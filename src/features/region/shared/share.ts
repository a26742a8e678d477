/*
 * Builds the title, text, picture, link and poster content for sharing an activity or one of its
 * goods. In both cases the link and the poster scope come from the same activity id, so they lead
 * to the same activity. The logo is the last choice of picture for activities.
 */
import type { GoodsData } from '@/api/goods/front/goods'
import type { UsualContent, UsualScope } from '@/api/promotion/front/usual'
import { appSettings } from '@/config/settings'
import type { Query } from '@/platform/page'
import { quillEscapeToHtml } from '@/utils/common'
import type { Id } from '@/utils/types'
import { ACTIVITY_TITLE, askedFor, entryOf, scopeOf } from '../activity/scope'

export interface ShareInfo {
  title: string
  desc?: string
  imgUrl?: string
  /** Address relative to the backend's base address. */
  link: string
  /** The content of the poster. If it is missing, no poster is offered. */
  poster?: UsualScope & { productId?: Id }
}

export const logoPicture = () => `${appSettings.imgUrl}logo/120.png`

/**
 * The link loses its leading slash because it is relative. Tags are removed before the cut, so
 * none is cut in half; 300 characters take at most 900 bytes in UTF-8.
 */
export const activityShare = (asked: UsualScope, content?: UsualContent | null): ShareInfo => ({
  title: ACTIVITY_TITLE,
  link: entryOf(asked.usualId).slice(1),
  // WeChat refuses a description of more than 1 KB.
  desc: quillEscapeToHtml(content?.customerRuleDesc)
    .replace(/<[^>]*>/g, '')
    .slice(0, 300),
  imgUrl: content?.posterBackgroundImagePath || appSettings.sharePicture || logoPicture(),
  poster: asked,
})

/**
 * Missing query values become empty strings, as the template would otherwise write "undefined"
 * into the link. The poster's scope is built from `active_id` alone and ignores any area in the
 * query.
 */
export function goodsShare(query: Query, { goodsId, goodsBrief, shareImage }: GoodsData, productId: Id): ShareInfo {
  const { active_id = '', promotionId = '', promotionType = '' } = query
  return {
    title: ACTIVITY_TITLE,
    link: `region/active/goods/detail?active_id=${active_id}&goodsId=${goodsId}&isGeneral=1&productId=${productId}&promotionId=${promotionId}&promotionType=${promotionType}`,
    desc: goodsBrief ?? '',
    imgUrl: shareImage,
    poster: { ...askedFor(scopeOf({ active_id })), productId },
  }
}
