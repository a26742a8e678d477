import type * as calls from '@/api/system/seller/region'
import { regionsBelow } from '../../../areas/address/regions'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/system/seller/mobile/region/getRegionByParentCode': (call) =>
    whole(call, regionsBelow(String(call.data.parentCode ?? ''))),
} satisfies Answers<typeof calls>
