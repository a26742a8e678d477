import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface DecoPage {
  /** JSON of the items; empty without decoration. */
  data: string
  /** JSON of the open-screen pictures. */
  showTip?: string | null
  headlines?: { id: Id; indexMark: string }[] | null
  decoId?: Id
  name?: string
  siteName?: string
  title?: string
  subTitle?: string
  /** Of a topic: 1 with the floating cart. */
  cartButton?: number | string | null
  /** Of a topic: the picture it is shared with. */
  posterImg?: string | null
}

export const decoIndex = get('v3/system/front/deco/index')<
  { os: string; type?: 'integral' | 'spreader' },
  DecoPage | null
>

export const decoSpecial = get('v3/system/front/deco/special')<{ decoId: Id; type: 'topic' }, DecoPage | null>

export const decoStoreIndex = get('v3/system/front/deco/storeIndex')<{ storeId: Id; os: string }, DecoPage | null>

/** Whether the member may open a link that the editor has locked. */
export const decoLubotuAuth = get('v3/system/front/deco/lubotuAuth')<
  { lunboCheckId: Id; urlType?: string; os: 'app' },
  boolean
>

/** Draws the poster of a topic. Its two fields may also stand beside `code`. */
export const decoSharePoster = get('v3/system/front/deco/sharePoster')<
  { currentUrl: string; decoId: Id; source: 0 },
  { imageBase64?: string; responseId?: string } | null
>
