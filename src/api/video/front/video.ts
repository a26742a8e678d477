import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing, Pagination } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export const videoUpdateGoodsClickNum = post('v3/video/front/video/updateGoodsClickNum')<{
  videoId: string
  goodsId: Id
}>

/** A work as lists show it. */
export interface WorkCard {
  videoId: Id
  /** 1 short video, 2 post of pictures and a text. */
  videoType: number
  authorId: Id
  videoName: string
  videoImage?: string | null
  /** Of the cover. */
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

/** Without parameters the labels, else the works under one. 258: the zone is not open. */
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

/** 1, 0, true or false. */
export type Flag = number | boolean | null

/** A work as it is watched. */
export interface VideoInfo {
  videoId: Id
  videoName: string
  introduction?: string | null
  videoPath?: string | null
  /** A video's cover, or a post's pictures. */
  videoImage?: string | string[] | null
  videoThemeImage?: string | null
  videoContent?: string | null
  width?: Id | null
  height?: Id | null
  /** 1 under review, 2 approved, 3 refused, 4 taken down; the last two with a `remark`. */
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
  /** The viewer's own. */
  memberAvatar?: string | null
}

/** A work as it is edited: stored paths, and beside them the addresses to show. */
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
  /** Joined by ",". */
  videoImage?: string | null
  videoImageUrl?: string[] | null
  /** The pictures' sizes as JSON. */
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

/** 267: the work cannot be shown. */
export const videoPlayingPage = get('v3/video/front/video/playingPage')<{ videoId: Id }, PlayingPage>

/** The videos that follow an opened one, which counts as the first row of page 1. */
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

/** An author beside a work or in a list. */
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
