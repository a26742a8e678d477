/*
 * Declares the calls that load reviews page by page and send a reply to one of them, identified by
 * its `commentId`.
 */
import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface Commenter {
  memberName: string
  userLogoValue?: string
  createTime: string
  storeName?: string
}

export interface GoodsComment extends Commenter {
  commentId: Id
  score: number
  content: string
  imageValue?: string[] | null
  goodsName: string
  replyContent?: string | null
}

export const mobileGoodsCommentList = get('v3/goods/seller/mobile/goodsComment/list')<Paging, Listing<GoodsComment>>

/**
 * The leading slash is part of the route type, so a `Tie` must include it to match.
 */
export const mobileGoodsCommentEditReply = post('/v3/goods/seller/mobile/goodsComment/editReply')<{
  commentId: Id
  replyContent: string
}>
