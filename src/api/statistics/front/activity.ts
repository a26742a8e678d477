import { post } from '@/api/call'
import type { Id } from '@/utils/types'

/** Records a visit (1) or a login (2) that came through a topic's short link. */
export const activityRecordSave = post('v3/statistics/front/activity/record/save')<{
  recordType: 1 | 2
  relatedId: Id
  memberId: number
}>
