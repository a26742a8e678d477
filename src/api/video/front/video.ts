import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing, Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export const videoUpdateGoodsClickNum = post('v3/video/front/video/updateGoodsClickNum')<{
  videoId: string
  goodsId: Id
}>

/** Work (作品, a video or a post) in a list. */
export interface WorkCard {
  videoId: Id
  /** 1 short video, 2 post with pictures and a text. */
  videoType: number
  authorId: Id
  videoName: string
  videoImage?: string | null
  /** Size of the cover. */
  width?: Id | null
  height?: Id | null
  clickNum?: Id | null
  likeNum?: Id | null
  commentNum?: Id | null
  state?: number
  memberNickname?: string | null
  memberName?: string | null
  memberAvatar?: string | null
}

export interface Theme {
  themeId: Id
  themeName: string
  carouselImage: string
}

/** Returns the labels or, with a `labelId`, the works of that label. State 258: the zone is closed. */
export const videoList = get('v3/video/front/video/list')<
  void | (Paging & { labelId: Id }),
  {
    labelList?: { labelId: Id; labelName: string }[] | null
    memberAvatar?: string | null
    videoList?: WorkCard[] | null
    themeList?: Theme[] | null
    pagination?: Pagination
  }
>

/** Yes or no as 1, 0, true or false. */
export type Flag = number | boolean | null

/** Work (video or post) on the page that plays it. */
export interface VideoInfo {
  videoId: Id
  videoName: string
  introduction?: string | null
  videoPath?: string | null
  /** Cover of a video, or the pictures of a post. */
  videoImage?: string | string[] | null
  videoThemeImage?: string | null
  videoContent?: string | null
  width?: Id | null
  height?: Id | null
  /** 1 under review, 2 approved, 3 refused, 4 taken down. `remark` is the reason for 3 and 4. */
  state: number
  remark?: string | null
  isSelf?: Flag
  isLike?: Flag
  likeNum?: Id | null
  commentNum?: Id | null
}

export interface VideoGoods {
  goodsId: Id
  productId?: Id
  defaultProductId?: Id
  goodsName: string
  goodsBrief?: string
  goodsImage?: string
  goodsPrice?: Amount | null
  productPrice?: Amount | null
  goodsStock?: Id
  storeId?: Id
  storeName?: string
  unionStoreId?: Id | null
}

export interface PlayingPage {
  videoInfo: VideoInfo
  authorInfo: AuthorRow
  goodsList?: VideoGoods[] | null
  /** Avatar of the member who is watching. */
  memberAvatar?: string | null
}

/** Work as the editor loads it. Each storage path has a second field with the URL to show. */
export interface WorkDetail {
  videoName: string
  introduction?: string | null
  labelId?: Id | null
  labelName?: string | null
  storeId?: Id | null
  storeName?: string | null
  videoPath?: string | null
  videoPathUrl?: string | null
  videoThemeImage?: string | null
  videoThemeImageUrl?: string | null
  width?: Id | null
  height?: Id | null
  /** Paths joined by ",". */
  videoImage?: string | null
  videoImageUrl?: string[] | null
  /** JSON list with the size of each picture. */
  imageInfo?: string | null
  videoContent?: string | null
  goodsList?: VideoGoods[] | null
}

export interface WorkRelease {
  type: number
  videoName: string
  introduction: string
  labelId: Id
  goodsIds: string
  storeId: Id
  width: number
  height: number
  videoPath?: string
  videoThemeImage?: string
  content?: string
  videoImage?: string
  imageInfo?: string
}

export const videoThemeDetail = get('v3/video/front/video/themeDetail')<
  Paging & { themeId: Id },
  { videoList?: WorkCard[] | null; themeInfo?: { image?: string } | null; pagination?: Pagination }
>

/** Returns a work with its author and goods. State 267: the work cannot be shown. */
export const videoPlayingPage = get('v3/video/front/video/playingPage')<{ videoId: Id }, PlayingPage>

/** Returns the videos to play after `videoId`. It counts as the first of page 1, so request one video less there. */
export const videoVideoList = get('v3/video/front/video/videoList')<
  Paging & { videoId: Id; labelId?: Id; keyword?: string },
  Listing<{ videoId: Id; authorId: Id }>
>

export const videoUpdateClickNum = post('v3/video/front/video/updateClickNum')<{ videoId: Id }>

export const videoClickPraise = post('v3/video/front/video/clickPraise')<{ videoId: Id }, { likeNum: Id } | null>

type Followed = { FansNum: number } | null

export const videoFollowAuthor = post('v3/video/front/video/followAuthor')<{ authorId: Id; liveId?: Id }, Followed>

export const videoCancelFollow = post('v3/video/front/video/cancelFollow')<{ authorId: Id; liveId?: Id }, Followed>

export const videoDelVideo = post('v3/video/front/video/delVideo')<{ videoId: Id }>

export const videoLabelList = get('v3/video/front/video/labelList')<
  void,
  { list?: { labelId: Id; labelName: string }[] | null }
>

export const videoDetail = get('v3/video/front/video/detail')<{ videoId: Id }, WorkDetail>

export const videoReleaseVideo = post('v3/video/front/video/releaseVideo')<WorkRelease>

export const videoEditVideo = post('v3/video/front/video/editVideo')<WorkRelease & { videoId: Id }>

/** Author in a list, or beside a work. */
export interface AuthorRow {
  authorId: Id
  memberName?: string | null
  memberNickname?: string | null
  memberAvatar?: string | null
  introduction?: string | null
  fansNum?: Id | null
  isSelf?: Flag
  isFollow?: Flag
}
