import { get, post } from '@/api/call'
import type { AreaNames } from '@/api/system/front/decoVillageMarketArea'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** Returns the headlines (头条) of areas. Each level has a field, such as `cityCode`, with codes joined by ",". */
export const headlinesGetLevelHeadlinesIndex = post('v3/system/front/headlines/getLevelHeadlinesIndex')<
  Record<string, unknown>,
  { id: Id; title: string }[] | null
>

export interface StoreHeadline {
  id: Id
  title: string
  content?: string | null
  imgPathUrl?: string
  /** 2: the headline opens a link; otherwise its text. */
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
  /** If `isShowNext` or `isHaveChildren` is 1, the smaller areas inside this area have their own headlines. */
  isShowNext?: Id
  isHaveChildren?: Id
}

export interface HeadlineTag {
  id: Id
  tagName: string
}

/** Returns the tags of headlines. State 258: headlines are switched off. */
export const headlinesTagList = get('v3/system/front/headlines/tag/list')<void, HeadlineTag[] | null>
export const headlinesList = get('v3/system/front/headlines/list')<Record<string, unknown>, Listing<Headline>>
export const headlinesGetHeadlinesInfo = get('v3/system/front/headlines/getHeadlinesInfo')<
  { headlinesId: Id },
  Headline
>

/** Returns a headline that belongs to a page designed by the platform's staff. */
export const headlinesGetDecoHeadlines = get('v3/system/front/headlines/getDecoHeadlines')<{ id: Id }, Headline>
