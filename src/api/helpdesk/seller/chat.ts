import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Id } from '@/utils/types'
import type { ChatContact, ChatMessage, ChatRole } from '../front/chat'

/** The page before `msgId`, oldest first. */
export const sellerChatMsgLog = post('v3/helpdesk/seller/mobile/chat/msgLog')<
  { chatUserType: ChatRole; chatUserId: Id; msgId?: Id },
  ChatMessage[]
>

/** An empty page ends the list. */
export const chatWindowList = get('v3/helpdesk/seller/mobile/chat/windowList')<
  Paging & { chatUserType: ChatRole | '' },
  ChatContact[]
>

/** Unread messages by the name of their tab. */
export const chatReceiveMsgNumberList = get('v3/helpdesk/seller/mobile/chat/receiveMsgNumberList')<
  void,
  Record<string, number>
>
