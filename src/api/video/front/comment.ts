import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { Flag } from './video'

/** Fields that comments and replies have in common. */
export interface Remark {
  authorName?: string | null
  fromAuthorName?: string | null
  memberAvatar?: string | null
  content: string
  createTime: string
  isSelf?: Flag
  isLike?: Flag
  likeNum?: Id | null
}

export interface VideoReply extends Remark {
  replyId: Id
  toAuthorName?: string | null
}

export interface VideoComment extends Remark {
  commentId: Id
  authorId?: Id | null
  fromAuthorId?: Id | null
  replyList?: VideoReply[] | null
}

export const commentList = get('v3/video/front/video/comment/list')<Paging & { videoId: Id }, Listing<VideoComment>>

export const commentPublish = post('v3/video/front/video/comment/publish')<
  { videoId: Id; content: string },
  VideoComment
>

/** `parentReplyId` is 0 for a reply to the comment itself. */
export const commentReply = post('v3/video/front/video/comment/reply')<
  { commentId: Id; parentReplyId: Id; content: string },
  VideoReply
>

export const commentDel = post('v3/video/front/video/comment/del')<{ commentId: Id }>

export const commentDelReply = post('v3/video/front/video/comment/delReply')<{ replyId: Id }>

/** Switches the member's like on or off, and returns the new number of likes. */
export const commentClickPraise = post('v3/video/front/video/comment/clickPraise')<{ commentId: Id }, number>

export const commentReplyClickPraise = post('v3/video/front/video/comment/replyClickPraise')<{ replyId: Id }, number>
