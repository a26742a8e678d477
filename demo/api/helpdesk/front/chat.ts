/*
 * Gives a member the chats with shops, their unread count, message history and common questions.
 */
import type * as calls from '@/api/helpdesk/front/chat'
import { contactRow, historyPage, partnerOfStore, talksOf, textsOf, unreadIn } from '../../../areas/chat/chat'
import { paged, whole, type Answers, type Call } from '../../../core'

/**
 * Removed talks leave both the contact list and the unread count, so the two agree. Message
 * history does not pass through this filter and is found by the shop's partner id instead.
 */
const listed = ({ world, member }: Call) => talksOf(world, member().memberId).filter((talk) => !talk.removed)

export default {
  'GET v3/helpdesk/front/chat/unReadMsgNum': (call) => unreadIn(listed(call), call.member().memberId),
  'GET v3/helpdesk/front/chat/storeList': (call) =>
    whole(
      call,
      listed(call).map((talk) => contactRow(call.world, talk, call.member().memberId)),
    ),
  'POST v3/helpdesk/front/new/chat/msgLog': (call) =>
    historyPage(call, call.member().memberId, partnerOfStore(call.world, call.data.storeId)),
  'GET v3/helpdesk/front/chat/problemList': (call) =>
    paged(call, textsOf(call.world, Number(call.data.storeId) || 0, 'problem')),
} satisfies Answers<typeof calls>
