import { get, postJson } from '@/api/call'
import type { Region, RegionParent } from '@/api/system/front/region'

export const mobileRegionGetRegionByParentCode = get('v3/system/seller/mobile/region/getRegionByParentCode')<
  RegionParent,
  Region[]
>

/** Returns regions that a shop can support (对口帮扶地). `remarkCode`: returns only the regions with these codes. */
export const mobileRegionsAmong = postJson('v3/system/seller/mobile/region/getRegionByParentCode')<
  RegionParent & { remarkCode?: string[] },
  Region[]
>
