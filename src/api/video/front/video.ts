import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Pagination } from '@/utils/request'
import type { Id } from '@/utils/types'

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
