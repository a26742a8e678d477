/*
 * Lists the order reasons of the type asked for, or all reasons if no type is sent.
 */
import type * as calls from '@/api/system/front/reason'
import { reasons } from '../../../areas/order/reasons'
import { sameId, whole, type Answers } from '../../../core'

export default {
  'GET v3/system/front/reason/list': (call) =>
    whole(
      call,
      reasons.filter((row) => !call.data.type || sameId(row.type, call.data.type)),
    ),
} satisfies Answers<typeof calls>
