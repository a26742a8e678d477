/*
 * Serves the shared list `BANKS` in pages, with no filter of its own.
 */
import type * as calls from '@/api/system/seller/bank'
import { BANKS } from '../../../areas/seller/settlement/lists'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/system/seller/mobile/system/bank/list': (call) => paged(call, BANKS),
} satisfies Answers<typeof calls>
