/*
 * Searches authors, works and live streams by keyword, with a separate paged call for each kind,
 * so each result list keeps its own page number.
 */
import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { ListedLive } from './live'
import type { AuthorRow, WorkCard } from './video'

export interface FoundWork extends WorkCard {
  introduction?: string | null
  goodsNum?: Id | null
}

/**
 * Leave out `type` to search without the anchor restriction; the type allows no other value.
 */
export const searchUserList = get('v3/video/front/video/search/userList')<
  Paging & { keyword: string; type?: 'anchor' },
  Listing<AuthorRow>
>

export const searchVideoList = get('v3/video/front/video/search/videoList')<
  Paging & { keyword: string },
  Listing<FoundWork>
>

export const searchLiveList = get('v3/video/front/video/search/liveList')<
  Paging & { keyword: string },
  Listing<ListedLive>
>
