import { post } from '@/api/call'
import type { Id } from '@/utils/types'

/** Binds the member to the promoter whose link the member has opened. */
export const spreaderShareEditRelation = post('v3/spreader/front/spreaderShare/editRelation')<{
  spreaderMemberId: string
}>

export const spreaderShareAddRecord = post('v3/spreader/front/spreaderShare/addRecord')<{
  spreaderMemberId?: Id
  productId: Id
}>
