/*
 * Serves the headlines of a market as a whole list or in pages. Both requests share `ofMarket`, so
 * they select the same headlines.
 */
import type * as calls from '@/api/system/front/decoVillageMarketHeadLines'
import { buyerRows, headlinesAt } from '../../../areas/headlines/headlines'
import { ids, paged, whole, type Answers, type Ask } from '../../../core'

/**
 * The region code can hold several ids.
 */
const ofMarket = (ask: Ask) => buyerRows(ask, headlinesAt(ask, ask.data.currentLevel, ids(ask.data.regionCode)))

export default {
  'GET v3/system/front/decoVillageMarketHeadLines/index': (call) => whole(call, ofMarket(call)),
  'GET v3/system/front/decoVillageMarketHeadLines/list': (call) => paged(call, ofMarket(call)),
} satisfies Answers<typeof calls>
