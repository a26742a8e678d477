/*
 * Lets a shop browse the works that show its goods, inspect one, audit it, publish it or take it
 * down, and delete it. The list supplies the `videoId` that the other calls need. A work carries
 * two separate states: `auditState` follows the review, `state` tells whether it is published.
 */
import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { VideoComment } from '../front/comment'
import type { VideoGoods } from '../front/video'

export interface ShopWork {
  videoId: Id
  videoType: number
  videoImage?: string | null
  videoName: string
  introduction?: string | null
  /** 1 waits for the shop, 2 refused by the shop, 3 waits for the platform, 4 passed, 5 refused by the platform. */
  auditState: number
  auditStateValue: string
  /** 2 published, 4 taken down. */
  state: number
  stateValue: string
}

/**
 * Shares its picked fields with `ShopWork`, so a type changed there changes here too. `videoId` is
 * not among them: keep the id that was used for the request.
 */
export interface ShopWorkDetail extends Pick<
  ShopWork,
  'videoType' | 'videoName' | 'introduction' | 'state' | 'auditState'
> {
  videoPath?: string | null
  videoThemeImage?: string | null
  /** HTML. */
  videoContent?: string | null
  memberNickname?: string | null
  memberId: Id
  commentNum?: Id | null
  shelvesRemark?: string | null
  remark?: string | null
}

export interface WorkFilter {
  videoName?: string
  memberNickname?: string
  memberId?: Id
  startTime?: string
  endTime?: string
  videoType?: number
  state?: number
  auditState?: number
}

export const shopWorkList = get('v3/video/seller/mobile/video/list')<Paging & WorkFilter, Listing<ShopWork>>

/** Publishes works or takes them down. `videoIdList`: ids joined by ",". */
export const shopWorkUpdateState = post('v3/video/seller/mobile/video/updateState')<{
  /**
   * For works 12 and 15 this is "12,15"; for one work, just "12".
   */
  videoIdList: string
  isShow: boolean
  /**
   * Required by the type even when `isShow` is true.
   */
  shelvesRemark: string
}>

export const shopWorkDelMulti = post('v3/video/seller/mobile/video/delMulti')<{ videoIdList: string }>

/**
 * Brings the number of comments but neither the comments nor the goods; those come from
 * `shopWorkCommentList` and `shopWorkGoodsList`.
 */
export const shopWorkDetail = post('v3/video/seller/mobile/video/detail')<{ videoId: Id }, ShopWorkDetail>

export const shopWorkGoodsList = get('v3/video/seller/mobile/video/goodsList')<
  { videoId: Id },
  { list?: VideoGoods[] | null }
>

export const shopWorkCommentList = get('v3/video/seller/mobile/video/comment/commentList')<
  Paging & { videoId: Id },
  Listing<VideoComment>
>

/**
 * Handles one work per call, and needs its `videoType` next to the id; both the list row and the
 * detail have it.
 */
export const shopWorkAudit = post('v3/video/seller/mobile/video/audit')<{
  videoId: Id
  videoType: number
  remark: string
  isPass: boolean
}>
