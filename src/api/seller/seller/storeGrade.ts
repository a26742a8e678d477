/*
 * Fetches the shop grades with their limits and yearly price; the caller sends a page size but no
 * page number.
 */
import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface StoreGrade {
  gradeId: Id
  gradeName: string
  goodsLimit: number
  recommendLimit: number
  /** Price per year. */
  price: Amount
  description: string
}

export const mobileStoreGradeList = get('v3/seller/seller/mobile/storeGrade/list')<
  { pageSize: number },
  Listing<StoreGrade>
>
