import { post } from '@/utils/request'

/** A member who came by a topic's short link. */
export const activityRecordSave = (data: { recordType: 2; relatedId: number | string; memberId: number }) =>
  post('v3/statistics/front/activity/record/save', data)
