/*
 * Passes the call for the seller's overview directly to `presentData`, which makes the whole
 * answer.
 */
import type * as calls from '@/api/statistics/seller/overview'
import { presentData } from '../../../areas/seller/home/figures'
import type { Answers } from '../../../core'

export default {
  'GET v3/statistics/seller/mobile/overview/analysis/presentData': presentData,
} satisfies Answers<typeof calls>
