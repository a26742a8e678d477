import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

/** "vendor" is a shop, "admin" the platform's customer service. */
export type ChatRole = 'member' | 'vendor' | 'admin'

export interface ChatMessage {
  msgId: Id
  /** 1 text, 2 picture, 3 goods, 4 order, 5 common question, 6 address card. */
  msgType: Id
  /** JSON that depends on `msgType`. */
  msgContent: string
  sendUserType: ChatRole
  sendUserId: Id
  sendUserAvatar?: string
  /** 1 from the member, 2 from a shop or the platform. */
  userType?: Id
  /** 1 read, 2 unread. */
  msgState: Id
  addTime: string
  /** Address cards only. 1: the address is confirmed. */
  confirmState?: Id
}

type End<Name extends string> = { [Key in `${Name}UserType`]: ChatRole } & {
  [Key in `${Name}User${'Id' | 'StoreId'}`]?: Id
} & { [Key in `${Name}User${'Name' | 'Avatar' | 'StoreName'}`]?: string }

/** A conversation in a list: its last message with sender and receiver. */
export type ChatContact = Pick<ChatMessage, 'msgId' | 'msgType' | 'msgContent' | 'addTime'> &
  End<'send'> &
  End<'receive'> & { storeId: Id; memberId?: Id; receiveMsgNumber: number }

export interface ChatQuestion {
  msgContent: string
  msgReply?: string
  isShow: Id
}

export const chatUnReadMsgNum = get('v3/helpdesk/front/chat/unReadMsgNum')<void, number>

export const chatStoreList = get('v3/helpdesk/front/chat/storeList')<void, ChatContact[]>

/** Loads the messages before `msgId`, oldest first. An empty `storeId` means the platform's customer service. */
export const chatMsgLog = post('v3/helpdesk/front/new/chat/msgLog')<{ storeId: Id; msgId?: Id }, ChatMessage[]>

export const chatProblemList = get('v3/helpdesk/front/chat/problemList')<
  Paging & { storeId: Id },
  Listing<ChatQuestion>
>
