/*
 * Serves the shared GRADES list page by page, the same for every shop.
 */
import type * as calls from '@/api/seller/seller/storeGrade'
import { GRADES } from '../../../areas/seller/settlement/lists'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/storeGrade/list': (call) => paged(call, GRADES),
} satisfies Answers<typeof calls>
