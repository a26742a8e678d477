/*
 * Gives the seller side the regions below a parent code, through `whole`.
 */
import { whole, type Routes } from '../core'
import { regionsBelow } from '../areas/address/regions'

export default {
  'GET mobile/region/getRegionByParentCode': (call) => whole(call, regionsBelow(String(call.data.parentCode ?? ''))),
} satisfies Routes
