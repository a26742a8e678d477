import type * as calls from '@/api/helpdesk/front/chat'
import { OWNER } from '../../../areas/account/seed'
import type { Answers } from '../../../core'

export default {
  // Two shops have written to the demonstration member.
  'GET v3/helpdesk/front/chat/unReadMsgNum': ({ member }) => (member().memberId === OWNER ? 2 : 0),
} satisfies Answers<typeof calls>
