import { get } from '@/api/call'
import type { Region, RegionParent } from '@/api/system/front/region'

export const mobileRegionGetRegionByParentCode = get('v3/system/seller/mobile/region/getRegionByParentCode')<
  RegionParent,
  Region[]
>
