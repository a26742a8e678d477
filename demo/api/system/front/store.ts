/*
 * Serves the headlines of one shop, whole or in pages. `ofShop` filters by shop before `buyerRows`
 * builds the rows, so both requests show the same headlines.
 */
import type * as calls from '@/api/system/front/store'
import { buyerRows, shownHeadlines } from '../../../areas/headlines/headlines'
import { paged, sameId, whole, type Answers, type Ask } from '../../../core'

const ofShop = (ask: Ask) =>
  buyerRows(
    ask,
    shownHeadlines(ask).filter((row) => sameId(row.storeId, ask.data.storeId)),
  )

export default {
  'GET v3/system/front/store/headlines/index': (call) => whole(call, ofShop(call)),
  'GET v3/system/front/store/headlines/list': (call) => paged(call, ofShop(call)),
} satisfies Answers<typeof calls>
