/*
 * Typed calls with which a shop applies for goods categories and follows the audit.
 * `mobileBindCateGetAptitudeList` takes category ids and returns the required certificates in
 * groups, while `mobileBindCateApply` takes them as one flat `bindInfoList`. Rows of
 * `mobileBindCateList` carry the `bindMark` that `bindCateGetOneDetailList` needs.
 */
import { get, post, postJson } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { BindInfo, BoundAptitudes, HelpRange } from './apply'

/** Certificate that a goods category requires. The form adds its picture and dates. */
export interface AptitudeItem {
  aptitudeNameId: Id
  aptitudeName: string
  url?: string
  path?: string
  validityDateStart?: string
  validityDateEnd?: string
}

export interface AptitudeGroup {
  aptitudeId: Id
  typeName: string
  aptitudeNameList: AptitudeItem[]
}

export interface CateApply extends HelpRange {
  goodsCateIds: string
  bindInfoList?: BindInfo[]
}

export const mobileBindCateGetAptitudeList = post('v3/seller/seller/mobile/bindCate/getAptitudeList')<
  { categoryId3s: string },
  AptitudeGroup[]
>

export const mobileBindCateApply = postJson('v3/seller/seller/mobile/bindCate/apply')<CateApply, null>

/**
 * Shared by the list rows and the detail. The type doesn't tie `refuseReason` to `state` 3, so it
 * can be null or absent there too.
 */
interface CateAudit {
  /** 1 waiting, 2 passed, 3 refused. */
  state: number
  createTime: string
  auditTime?: string | null
  refuseReason?: string | null
}

export const mobileBindCateList = get('v3/seller/seller/mobile/bindCate/list')<
  { current: number; pageSize: number },
  Listing<CateAudit & { bindMark: string; goodsCateName: string }>
>

export const bindCateGetOneDetailList = get('v3/seller/seller/bindCate/getOneDetailList')<
  { bindMark: string },
  CateAudit & {
    stateValue: string
    auditCateList?: { goodsCateName: string }[] | null
    storeBindAptitudeList?: BoundAptitudes[] | null
  }
>
