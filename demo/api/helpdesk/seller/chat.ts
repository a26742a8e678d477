/*
 * Gives a seller account its chat windows, unread counts and message history, with customers and
 * platform service kept apart.
 */
import type * as calls from '@/api/helpdesk/seller/chat'
import { contactRow, historyPage, talksOf, unreadIn } from '../../../areas/chat/chat'
import { SERVICE } from '../../../areas/chat/records'
import { paged, plainId, type Answers, type Call } from '../../../core'

/**
 * Without a role all talks are returned. 'admin' keeps the talks held with SERVICE, and any other
 * role keeps the rest, so 'member' and 'admin' never share a talk.
 */
const windows = ({ world, seller }: Call, role = '') =>
  talksOf(world, seller().vendorId).filter(({ server }) => !role || (role === 'admin') === (server === SERVICE))

export default {
  'POST v3/helpdesk/seller/mobile/chat/msgLog': (call) => {
    const { chatUserType, chatUserId } = call.data
    // Platform service has one fixed partner id, so chatUserId is ignored for it.
    return historyPage(call, call.seller().vendorId, chatUserType === 'admin' ? SERVICE : Number(plainId(chatUserId)))
  },
  'GET v3/helpdesk/seller/mobile/chat/windowList': (call) => {
    const rows = windows(call, call.data.chatUserType).map((talk) =>
      contactRow(call.world, talk, call.seller().vendorId),
    )
    return paged(call, rows).list
  },
  'GET v3/helpdesk/seller/mobile/chat/receiveMsgNumberList': (call) => {
    const unread = (role?: string) => unreadIn(windows(call, role), call.seller().vendorId)
    return { 全部: unread(), 用户: unread('member'), 平台客服: unread('admin') }
  },
} satisfies Answers<typeof calls>
