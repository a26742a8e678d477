/*
 * Fetches the shops that belong to one mini program.
 */
import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface FairStore {
  storeId?: Id | null
  id?: Id | null
  vid?: Id | null
  storeName?: string | null
  name?: string | null
}

/**
 * Test with `Array.isArray` first; in the object form, the rows may be under `list` or `records`,
 * and both can be missing.
 */
export type FairStores = FairStore[] | { list?: FairStore[]; records?: FairStore[] }

export const marketFairStoreListByMiniApp = get('v3/promotion/front/marketFairStore/listByMiniApp')<
  { miniAppId: string },
  FairStores
>
