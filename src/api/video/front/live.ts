import { get } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** A live on its author's home. */
export interface Playback {
  liveId: Id
  authorId: Id
  liveName: string
  liveCover?: string | null
  /** 1 not playable, 2 live now, 3 being recorded, 4 replay, 5 deleted. */
  liveState: number
  liveStateValue: string
  /** 2 banned. */
  playState?: number
  createTime: string
  playbackTime?: string | null
  viewingNum?: Id | null
  popularityNum?: Id | null
  goodsNum?: Id | null
  goodsList?: { goodsImage?: string; goodsPrice?: Amount | null }[] | null
}

export const livePlaybackList = get('v3/video/front/video/live/playbackList')<
  Paging & { authorId: Id },
  Listing<Playback>
>
