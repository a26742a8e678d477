/*
 * Reads the member's points total and the changes to it, page by page. Changes carry no sign, so
 * their direction follows from the `type` that was requested.
 */
import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'

export interface PointsChange {
  typeDesc: string
  /** Number of points, never negative. */
  value: number
  description: string
  createTime: string
}

export const integralLogGetMemberIntegral = get('v3/member/front/integralLog/getMemberIntegral')<
  void,
  { memberIntegral: number }
>

/** `type`: 1 income, 2 expense. */
export const integralLogList = post('v3/member/front/integralLog/list')<
  { type: number; current: number; pageSize: number },
  Listing<PointsChange>
>
