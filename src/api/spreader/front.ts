import { post } from '@/utils/request'

/** Binds the member to the promoter whose link was followed. */
export const spreaderShareEditRelation = (data: { spreaderMemberId: string }) =>
  post('v3/spreader/front/spreaderShare/editRelation', data)
