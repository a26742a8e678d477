/*
 * Stores a complaint under the signed-in member, newest first, and answers with no data.
 */
import type * as calls from '@/api/member/front/memberComplaint'
import { timeText, type Answers } from '../../../core'

export default {
  'POST v3/member/front/memberComplaint/add': ({ world, data, member }) =>
    void world.complaints.unshift({ ...data, memberId: member().memberId, createTime: timeText() }),
} satisfies Answers<typeof calls>
