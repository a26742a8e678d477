import { post } from '@/api/call'

/** Binds the member to the promoter whose link was followed. */
export const spreaderShareEditRelation = post('v3/spreader/front/spreaderShare/editRelation')<{
  spreaderMemberId: string
}>
