import { get } from '@/api/call'
import type { Headline } from '@/api/system/front/headlines'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface StoreHeadline {
  id: Id
  title: string
  content?: string | null
  imgPathUrl?: string
  /** 2: stands for a link; else a text. */
  clickType?: Id
  urlType?: string
  /** JSON of the link. */
  urlInfo?: string | null
}

export const storeHeadlinesIndex = get('v3/system/front/store/headlines/index')<{ storeId: Id }, StoreHeadline[] | null>

export const storeHeadlinesList = get('v3/system/front/store/headlines/list')<
  Record<string, unknown>,
  Listing<Headline>
>
