/*
 * Loads the member's notices by category, marks them as read and keeps the choice of which
 * templates are received. Counts and notices are separate requests, so counts loaded earlier stay
 * as they were after `msgRead` until they are loaded again.
 */
import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** A category of notices, with the number of unread ones. */
export interface NoticeCount {
  tplTypeCode: string
  msgName: string
  msgNum: number
}

export interface Notice {
  receiveId: Id
  tplName: string
  msgContent: string | null
  msgSendTime: string
  /** 0 unread. */
  msgState: number
  /** JSON that names the page to open. */
  msgLinkInfo: string | null
}

export interface NoticeTemplate {
  tplName: string
  tplCode: string
  isReceive: number
}

export const msgListNum = get('v3/msg/front/msg/msgListNum')<void, NoticeCount[]>

export const msgList = get('v3/msg/front/msg/msgList')<
  { tplType: string; current: number; pageSize: number },
  Listing<Notice>
>

export const msgRead = post('v3/msg/front/msg/read')<{ receiveIds: Id }>

/**
 * Templates come in named groups. The outer `tplName` belongs to the group, the inner one to a
 * template.
 */
export const msgSettingList = get('v3/msg/front/msg/setting/list')<
  void,
  { tplName: string; memberTplList: NoticeTemplate[] }[] | null
>

/**
 * Switches one template per call, identified by its `tplCode`.
 */
export const msgSettingIsReceive = post('v3/msg/front/msg/setting/isReceive')<{ tplCode: string; isReceive: 0 | 1 }>
