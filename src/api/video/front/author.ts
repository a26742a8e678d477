import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { AuthorRow, VideoGoods, WorkCard } from './video'

export interface AuthorInfo extends AuthorRow {
  backgroundImage?: string | null
  likeNum?: Id | null
  followNum?: Id | null
  videoNum?: Id | null
  liveNum?: Id | null
  goodsNum?: Id | null
  likeVideoNum?: Id | null
  /** Number of unread messages in the author's inbox. */
  msgNum?: Id | null
  /** Permission to publish: 0 none, 1 applied for, 2 given, 3 refused, 4 withdrawn. */
  permissionState?: number
  permissionStateValue?: string | null
  remark?: string | null
  forbidReason?: string | null
  /** 1: the author may start a live stream. */
  liveState?: number
  /** 2: anchor (主播). The author's home page has a tab for live streams. */
  roleType?: number
  storeId?: Id | null
}

export interface OwnWork extends WorkCard {
  introduction?: string | null
  createTime?: string
  remark?: string | null
}

export interface AuthorGoods extends VideoGoods {
  videoId: Id
  goodsPic?: string
  productStock?: Id
  clickNum?: Id | null
}

export interface InboxMessage {
  /** "comment": on one of the member's works; otherwise a reply to the member's comment. */
  msgType: string
  authorId: Id
  authorName: string
  memberAvatar?: string | null
  content: string
  createTime: string
  videoId: Id
  videoType: number
  videoImage?: string | null
  commentId: Id
  replyId?: Id | null
}

/** Returns the data of an author's home page. Without `authorId`, it is the member's own. */
export const videoAuthorPersonPage = get('v3/video/front/video/author/personPage')<void | { authorId?: Id }, AuthorInfo>

export const videoAuthorAuthorInfo = get('v3/video/front/video/author/authorInfo')<void, AuthorInfo>

export const videoAuthorApply = post('v3/video/front/video/author/apply')<void>

export type ProfileChange = Partial<
  Record<'memberAvatar' | 'backgroundImage' | 'memberNickname' | 'introduction', string>
>

export const videoAuthorUpdateInfo = post('v3/video/front/video/author/updateInfo')<ProfileChange>

export const videoAuthorVideoList = get('v3/video/front/video/author/videoList')<
  Paging & { authorId?: Id },
  Listing<OwnWork>
>

export const videoAuthorGoodsList = get('v3/video/front/video/author/goodsList')<
  Paging & { authorId?: Id },
  Listing<AuthorGoods>
>

export const videoAuthorLikeList = get('v3/video/front/video/author/likeList')<Paging, Listing<WorkCard>>

/** `followType`: 1 authors whom the member follows, 2 the member's fans. */
export const videoAuthorFollowList = get('v3/video/front/video/author/followList')<
  Paging & { followType: number },
  Listing<AuthorRow>
>

export const videoAuthorLookMessage = get('v3/video/front/video/author/lookMessage')<Paging, Listing<InboxMessage>>

export interface BindingDetail {
  storeId: Id
  storeName: string
  videoBindState?: Id | null
  /** Reason for a refusal. */
  videoBindRemark?: string
  telphone?: string
}

/** Returns the author's binding to a shop, or `null` if the author has never applied for a binding. */
export const videoAuthorDetail = get('v3/video/front/video/author/detail')<
  { memberId?: Id; storeId: Id },
  BindingDetail | null
>
