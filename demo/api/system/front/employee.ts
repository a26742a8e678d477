/*
 * Accepts employee activity and answers null without storing anything.
 */
import type * as calls from '@/api/system/front/employee'
import type { Answers } from '../../../core'

export default {
  'POST v3/system/front/system/employee/recordActivity': () => null,
} satisfies Answers<typeof calls>
