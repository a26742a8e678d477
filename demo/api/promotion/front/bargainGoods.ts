import type * as calls from '@/api/promotion/front/bargainGoods'
import type { Answers } from '../../../core'

export default {
  // Every member may buy two of a special-price goods.
  'GET v3/promotion/front/bargainGoods/getLimitNum': () => ({ limitNum: 2 }),
} satisfies Answers<typeof calls>
