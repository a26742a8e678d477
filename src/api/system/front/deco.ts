import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface DecoPage {
  /** JSON list of the page's blocks. Empty if nobody has designed the page. */
  data: string
  /** JSON of the pictures that cover the page when it opens. */
  showTip?: string | null
  headlines?: { id: Id; indexMark: string }[] | null
  decoId?: Id
  name?: string
  siteName?: string
  title?: string
  subTitle?: string
  /** Only for a topic: 1 shows the floating cart button. */
  cartButton?: number | string | null
  /** Only for a topic: picture for sharing. */
  posterImg?: string | null
}

export const decoIndex = get('v3/system/front/deco/index')<
  { os: string; type?: 'integral' | 'spreader' },
  DecoPage | null
>

export const decoSpecial = get('v3/system/front/deco/special')<{ decoId: Id; type: 'topic' }, DecoPage | null>

export const decoStoreIndex = get('v3/system/front/deco/storeIndex')<{ storeId: Id; os: string }, DecoPage | null>

/** Returns whether the user may open a link that has `login_check` set. */
export const decoLubotuAuth = get('v3/system/front/deco/lubotuAuth')<
  { lunboCheckId: Id; urlType?: string; os: 'app' },
  boolean
>

/** Draws the poster of a topic. `imageBase64` and `responseId` may be at the top level instead of in `data`. */
export const decoSharePoster = get('v3/system/front/deco/sharePoster')<
  { currentUrl: string; decoId: Id; source: 0 },
  { imageBase64?: string; responseId?: string } | null
>
