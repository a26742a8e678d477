import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing, Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { AuthorRow, Flag, VideoGoods } from './video'

/** Live stream in the list on its author's home page. */
export interface Playback {
  liveId: Id
  authorId: Id
  liveName: string
  liveCover?: string | null
  /** 1 not playable, 2 live now, 3 replay being recorded, 4 replay, 5 deleted. */
  liveState: number
  liveStateValue: string
  /** 2: banned. */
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

/** Live stream in the lists of the live zone. */
export interface ListedLive
  extends
    Pick<Playback, 'liveId' | 'liveName' | 'liveCover' | 'liveState' | 'goodsNum' | 'goodsList'>,
    Pick<AuthorRow, 'memberName' | 'memberNickname' | 'memberAvatar'> {
  labelId?: Id
}

export interface LiveLabel {
  labelId: Id
  labelName: string
}

export interface Ban {
  msg?: string
  remark?: string
}

/** Live stream with its anchor (主播): the names, `isSelf` and `isFollow` describe the anchor. */
export interface LiveDetail extends AuthorRow, Pick<Playback, 'liveName' | 'liveCover' | 'liveState' | 'playState'> {
  shareLiveCover?: string | null
  liveNotice?: string | null
  forbidReason?: string | null
  msg?: Ban | null
  pullUrl?: string | null
  /** URLs joined by ",". */
  replayUrl?: string | null
  goodsNum?: Id | null
  clickNum?: Id | null
  likeNum?: Id | null
  /** Counts to show while the replay is being recorded. */
  live?: { like_num?: Id; click_num?: Id } | null
  /** Author record of the signed-in member. */
  author?: { authorId?: Id } | null
  isSelf?: Flag
}

export interface LiveGoods extends VideoGoods {
  clickNum?: Id | null
}

/** Returns the labels or, with a `labelId`, its live streams. State 258: the live zone is closed. */
export const liveList = get('v3/video/front/video/live/list')<
  void | (Paging & { labelId: Id }),
  { labelList?: LiveLabel[] | null; liveList?: ListedLive[] | null; pagination?: Pagination }
>

export const livePlayingPage = get('v3/video/front/video/live/playingPage')<{ liveId: Id }, LiveDetail>

export const liveGoodsList = get('v3/video/front/video/live/goodsList')<Paging & { liveId: Id }, Listing<LiveGoods>>

export const liveLabelList = get('v3/video/front/video/live/labelList')<void, LiveLabel[]>

/** Returns the id of the new live stream. */
export const livePublishLive = post('v3/video/front/video/live/publishLive')<
  { goodsIds: string; labelId: Id; liveCover: string; liveName: string },
  Id | null
>

export const liveGetLivePath = post('v3/video/front/video/live/getLivePath', { inAddress: ['liveId'] })<
  { liveId: Id },
  { livePath: string }
>

export const liveStopLive = post('v3/video/front/video/live/stopLive', { inAddress: ['liveId'] })<{ liveId: Id }>
