/*
 * Serves headlines to buyers as short notices, lists and single entries. Lists go from
 * `headlinesAt` through `buyerRows`, while requests for one headline go through `lookAt`.
 */
import type * as calls from '@/api/system/front/headlines'
import { buyerRows, headlinesAt, lookAt, TAGS } from '../../../areas/headlines/headlines'
import { LEVEL_KEYS } from '../../../areas/region/places'
import { ids, paged, refuse, whole, type Answers, type Routes } from '../../../core'

const NOTICE_LENGTH = 3

export default {
  'POST v3/system/front/headlines/getLevelHeadlinesIndex': (call) => {
    const { world, data } = call
    // Level 1 uses the first key of `LEVEL_KEYS`, so the name of the field read depends on
    // `showLevel`.
    const areas = ids(data[`${LEVEL_KEYS[Number(data.showLevel) - 1]}Code`])
    // The empty data keeps the request's other fields from acting as filters. The cut comes first,
    // so `buyerRows` handles at most three rows.
    const rows = headlinesAt({ world, data: {} }, data.showLevel, areas).slice(0, NOTICE_LENGTH)
    return whole(call, buyerRows({ world, data: {} }, rows))
  },
  'GET v3/system/front/headlines/tag/list': (call) =>
    call.world.settings.headlines_is_enable === '1' ? whole(call, TAGS) : refuse(258, '头条未开启'),
  'GET v3/system/front/headlines/list': (call) =>
    paged(call, buyerRows(call, headlinesAt(call, call.data.currentLevel, ids(call.data.parentRegionCode)))),
  'GET v3/system/front/headlines/getHeadlinesInfo': (call) => lookAt(call, call.data.headlinesId),
  'GET v3/system/front/headlines/getDecoHeadlines': (call) => lookAt(call, call.data.id),
} satisfies Answers<typeof calls>

/**
 * Uses `lookAt` like the detail requests, but answers 1 instead of the headline.
 */
export const untyped = {
  'POST v3/system/front/headlines/addLook': (call) => lookAt(call, call.data.id) && 1,
} satisfies Routes
