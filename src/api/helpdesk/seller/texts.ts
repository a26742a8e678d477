import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** Kinds of chat texts: welcome texts, quick replies and common questions. */
export type TextFamily = 'auto' | 'quick' | 'problem'

/** Id of a text. The field's name depends on the kind of text, for example `quickMsgId`. */
export type TextKey = { [Key in `${TextFamily}MsgId`]?: Id }

export interface ShopText extends TextKey {
  msgContent: string
  /** The reply to a common question. */
  msgReply?: string
  isShow: Id
  sort: Id
}

type Saved = ShopText & { applicationType: 3 }

/** Returns the calls for one kind of a shop's chat texts. */
export function shopTexts<Family extends TextFamily>(family: Family) {
  const base = `v3/helpdesk/seller/mobile/${family}` as const
  return {
    list: get(`${base}/list`)<Paging, Listing<ShopText>>,
    detail: get(`${base}/detail`)<TextKey, ShopText>,
    add: post(`${base}/add`)<Saved>,
    update: post(`${base}/update`)<Saved>,
    isShow: post(`${base}/isShow`)<TextKey & { isShow: number }>,
    delete: post(`${base}/delete`)<TextKey>,
  }
}
