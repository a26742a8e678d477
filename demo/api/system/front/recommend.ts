/*
 * Serves recommended goods in pages. The type request answers only whether `member()` gives a
 * member, as true or false.
 */
import type * as calls from '@/api/system/front/recommend'
import { recommended } from '../../../areas/promotion/liveBlocks'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/system/front/recommend/index/type': ({ member }) => !!member(),
  'GET v3/system/front/recommend/index/goodsList': (call) => paged(call, recommended(call.world)),
} satisfies Answers<typeof calls>
