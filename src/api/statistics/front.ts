import { post } from '@/utils/request'

/** A visit (1) or a login (2) by a topic's short link. */
export const activityRecordSave = (data: { recordType: 1 | 2; relatedId: number | string; memberId: number }) =>
  post('v3/statistics/front/activity/record/save', data)
