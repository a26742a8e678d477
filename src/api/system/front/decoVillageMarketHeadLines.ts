/*
 * Fetches village market headlines as a plain array, possibly null, or as a listing; the open
 * parameter type leaves field names unchecked.
 */
import { get } from '@/api/call'
import type { Headline } from '@/api/system/front/headlines'
import type { Listing } from '@/utils/request'

export const decoVillageMarketHeadLinesIndex = get('v3/system/front/decoVillageMarketHeadLines/index')<
  Record<string, unknown>,
  Headline[] | null
>

export const decoVillageMarketHeadLinesList = get('v3/system/front/decoVillageMarketHeadLines/list')<
  Record<string, unknown>,
  Listing<Headline>
>
