/*
 * Hands the request to `marketAreas` and returns the areas as one whole list.
 */
import type * as calls from '@/api/system/front/decoVillageMarketArea'
import { marketAreas } from '../../../areas/region/market'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/system/front/decoVillageMarketArea/listChildren': (call) => whole(call, marketAreas(call)),
} satisfies Answers<typeof calls>
