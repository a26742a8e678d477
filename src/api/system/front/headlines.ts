import { get, post } from '@/api/call'
import type { AreaNames } from '@/api/system/front/decoVillageMarketArea'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** Codes of areas by level ("cityCode"), several joined by ",". */
export const headlinesGetLevelHeadlinesIndex = post('v3/system/front/headlines/getLevelHeadlinesIndex')<
  Record<string, unknown>,
  { id: Id; title: string }[] | null
>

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

export interface Headline extends StoreHeadline, AreaNames {
  /** A number, or "999+". */
  lookNum?: Id
  createTime?: string
  regionName?: string
  regionCode?: string
  /** Either at 1: the areas below have headlines of their own. */
  isShowNext?: Id
  isHaveChildren?: Id
}

export interface HeadlineTag {
  id: Id
  tagName: string
}

/** Answers 258 while headlines are not open. */
export const headlinesTagList = get('v3/system/front/headlines/tag/list')<void, HeadlineTag[] | null>
export const headlinesList = get('v3/system/front/headlines/list')<Record<string, unknown>, Listing<Headline>>
export const headlinesGetHeadlinesInfo = get('v3/system/front/headlines/getHeadlinesInfo')<
  { headlinesId: Id },
  Headline
>

/** One that was published with a decoration. */
export const headlinesGetDecoHeadlines = get('v3/system/front/headlines/getDecoHeadlines')<{ id: Id }, Headline>
