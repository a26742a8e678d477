import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Id } from '@/utils/types'
import type { ChatContact, ChatMessage, ChatRole } from '../front/chat'

/** Loads the messages before `msgId`, oldest first. */
export const sellerChatMsgLog = post('v3/helpdesk/seller/mobile/chat/msgLog')<
  { chatUserType: ChatRole; chatUserId: Id; msgId?: Id },
  ChatMessage[]
>

/** Loads one page of conversations. An empty page ends the list. */
export const chatWindowList = get('v3/helpdesk/seller/mobile/chat/windowList')<
  Paging & { chatUserType: ChatRole | '' },
  ChatContact[]
>

/** Loads the number of unread messages for each tab. The keys are the tabs' labels, such as "用户". */
export const chatReceiveMsgNumberList = get('v3/helpdesk/seller/mobile/chat/receiveMsgNumberList')<
  void,
  Record<string, number>
>
