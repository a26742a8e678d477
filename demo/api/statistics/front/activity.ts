/*
 * Accepts activity records and answers null without storing anything.
 */
import type * as calls from '@/api/statistics/front/activity'
import type { Answers } from '../../../core'

export default {
  'POST v3/statistics/front/activity/record/save': () => null,
} satisfies Answers<typeof calls>
