/*
 * Turns the STORE_TYPES map into a list; Object.entries gives the keys as text, so they become
 * numbers again.
 */
import type * as calls from '@/api/seller/seller/storeType'
import { STORE_TYPES } from '../../../areas/seller/settlement/lists'
import type { Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/storeType/selectList': () =>
    Object.entries(STORE_TYPES).map(([type, webStoreTypeValue]) => ({ webStoreType: Number(type), webStoreTypeValue })),
} satisfies Answers<typeof calls>
