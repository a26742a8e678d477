import { get } from '@/api/call'

/** A category of notices, with its unread ones. */
export interface NoticeCount {
  tplTypeCode: string
  msgName: string
  msgNum: number
}

export const msgListNum = get('v3/msg/front/msg/msgListNum')<void, NoticeCount[]>
