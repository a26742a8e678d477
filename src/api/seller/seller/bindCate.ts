import { post, postJson } from '@/api/call'
import type { Id } from '@/utils/types'
import type { BindInfo, HelpRange } from './apply'

/** A document that a category needs; the form adds its picture and dates. */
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
