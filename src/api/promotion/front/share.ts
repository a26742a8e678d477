/*
 * Requests share posters for a regional activity. Both poster calls answer with a Base64 image and
 * a `responseId`, the one input of the call that returns a `fileUrl`, so a poster has to be drawn
 * first.
 */
import { get } from '@/api/call'
import type { UsualScope } from '@/api/promotion/front/usual'
import type { Paging } from '@/utils/pagedList'
import type { Id } from '@/utils/types'

export const promotionShareGetSharePosterOSSurl = get('v3/promotion/front/promotion/share/getSharePosterOSSurl')<
  { responseId: string },
  { fileUrl: string }
>

/**
 * `source` has the literal type 0, so no other number compiles here.
 */
type UsualPosterAsked = UsualScope & Paging & { currentUrl: string; productId?: Id; source: 0 }
type DrawnPoster = { imageBase64: string; responseId: string }

export const promotionShareShareUsualPosters = get('v3/promotion/front/promotion/share/shareUsualPosters')<
  UsualPosterAsked,
  DrawnPoster
>

export const promotionShareShareUsualPostersGoodsDetail = get(
  'v3/promotion/front/promotion/share/shareUsualPostersGoodsDetail',
)<UsualPosterAsked, DrawnPoster>
