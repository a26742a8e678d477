/*
 * Lists the carriers whose name contains the search text, which is not trimmed here. A missing
 * text matches all carriers.
 */
import type * as calls from '@/api/system/seller/express'
import { carriers } from '../../../areas/logistics/carriers'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/system/seller/mobile/express/expressList': (call) =>
    paged(
      call,
      carriers.filter(({ expressName }) => expressName.includes(call.data.expressName ?? '')),
    ),
} satisfies Answers<typeof calls>
