import type * as calls from '@/api/system/seller/region'
import { regionsBelow } from '../../../areas/address/regions'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/system/seller/mobile/region/getRegionByParentCode': (call) =>
    whole(call, regionsBelow(String(call.data.parentCode ?? ''))),
  'POST v3/system/seller/mobile/region/getRegionByParentCode': (call) => {
    const { parentCode, remarkCode } = call.data
    // Below a community, `remarkCode` contains shops instead of regions. These levels are not filtered.
    const named = regionsBelow(parentCode).filter(
      (row) => row.regionLevel > 5 || (remarkCode?.includes(row.regionCode) ?? true),
    )
    return whole(call, named)
  },
} satisfies Answers<typeof calls>
