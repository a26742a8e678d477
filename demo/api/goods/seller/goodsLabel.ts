/*
 * Pages one fixed list of goods labels, the same for every shop.
 */
import type * as calls from '@/api/goods/seller/goodsLabel'
import { LABELS } from '../../../areas/seller/goods/choices'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/goods/seller/goodsLabel/list': (call) => paged(call, LABELS),
} satisfies Answers<typeof calls>
