/*
 * Lists the carriers whose name contains the trimmed search text. An empty or missing text matches
 * all of them.
 */
import type * as calls from '@/api/system/front/express'
import { carriers } from '../../../areas/logistics/carriers'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/system/front/express/list': (call) =>
    paged(
      call,
      carriers.filter(({ expressName }) => expressName.includes(call.data.expressName?.trim() ?? '')),
    ),
} satisfies Answers<typeof calls>
