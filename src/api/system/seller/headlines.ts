import { get, postJson } from '@/api/call'
import type { HeadlineTag } from '@/api/system/front/headlines'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface SentHeadline {
  id?: Id
  /** 1: a refused headline is submitted again. */
  isNewSubmit: number
  title: string
  tagId: Id
  /** 1 a text, 2 a link. */
  clickType: number
  content: string
  urlType: string
  /** JSON of the link, or of an empty string for a text headline. */
  urlInfo: string
  imgPath: string
  sort: Id
}

export interface SellerHeadline extends Omit<SentHeadline, 'isNewSubmit'> {
  id: Id
  tagTitle?: string
  fullImgPath?: string
  clickTypeValue?: string
  urlTypeValue?: string
  storeName?: string
  createTime: string
  /** 1 enabled, 0 disabled. */
  state: number
  /** 1 pending, 2 refused, 3 passed. */
  auditState: number
  failReason?: string | null
  /** Id of the new record that was submitted in place of this refused one. */
  childId?: Id | null
  /** `passRemark` is a JSON list of { content }: the reasons for a refusal. */
  headlinesAuditRemark?: { submitTime?: string; auditStateValue?: string; passRemark?: string | null } | null
}

export interface HeadlineFilter {
  title: string
  tagId: Id
  state: number
  auditState: number
  startTime: string
  endTime: string
}

/** `listType`: 1 published headlines, 2 audit records. */
export const sellerHeadlinesList = get('v3/system/seller/mobile/headlines/list')<
  Paging & Partial<HeadlineFilter> & { listType: number },
  Listing<SellerHeadline>
>
export const sellerHeadlinesTagList = get('v3/system/seller/mobile/headlines/headlinesTagList')<
  void,
  HeadlineTag[] | null
>
export const sellerHeadlinesDetail = get('v3/system/seller/mobile/headlines/detail')<{ id: Id }, SellerHeadline>
export const sellerHeadlinesChangeState = get('v3/system/seller/mobile/headlines/changeState')<{
  id: Id
  state: number
}>
export const sellerHeadlinesDelete = get('v3/system/seller/mobile/headlines/deleteHeadlines')<{ id: Id }>
export const sellerHeadlinesAdd = postJson('v3/system/seller/mobile/headlines/addHeadlines')<SentHeadline>
export const sellerHeadlinesEdit = postJson('v3/system/seller/mobile/headlines/editHeadlines')<SentHeadline>
