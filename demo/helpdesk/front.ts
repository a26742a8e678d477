import type { Routes } from '../core'
import { OWNER } from '../areas/account/seed'

export default {
  // Two shops have written to the demonstration member.
  'GET chat/unReadMsgNum': ({ member }) => (member().memberId === OWNER ? 2 : 0),
} satisfies Routes
