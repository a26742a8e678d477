import type { FollowedStores } from '@/api/member/front/followStore'
import type { Query } from '@/platform/page'
import { hasMorePages, type Paging } from '@/utils/pagedList'

const VILLAGE_LEVEL = 5
const LOWEST_LEVEL = 7

/** Returns the query for the list of shops. Their region level is one below the level in the link. */
export function streetFilter({ decoId, indexMark, areaCode, currentLevel = '' }: Query) {
  const isLevel = /^[1-7]$/.test(currentLevel)
  return {
    ...(decoId !== undefined && { decoId, indexMark, currentLevel: VILLAGE_LEVEL }),
    ...(areaCode && { areaCode }),
    ...(isLevel && { currentLevel: Math.min(Number(currentLevel) + 1, LOWEST_LEVEL) }),
  }
}

/** Reads a page of followed shops. The first special follow (特别关注) and the first ordinary one get a heading. */
export function readFollowed({ storeList, topNumber, pagination }: FollowedStores, { current, pageSize }: Paging) {
  const headingAt = (place: number) => (place === Number(topNumber) ? '普通关注' : place ? '' : '特别关注')
  return {
    rows: (storeList ?? []).map((shop, at) => ({ shop, heading: headingAt((current - 1) * pageSize + at) })),
    hasMore: hasMorePages(pagination),
  }
}
