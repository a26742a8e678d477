import { get, postJson } from '@/api/call'
import type { Region, RegionParent } from '@/api/system/front/region'

export const mobileRegionGetRegionByParentCode = get('v3/system/seller/mobile/region/getRegionByParentCode')<
  RegionParent,
  Region[]
>

/** The same for the help regions; with `remarkCode` only those that it names. */
export const mobileRegionsAmong = postJson('v3/system/seller/mobile/region/getRegionByParentCode')<
  RegionParent & { remarkCode?: string[] },
  Region[]
>
