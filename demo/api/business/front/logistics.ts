/*
 * Returns the parcel trace of an after-sale case of the member, with its route list wrapped by
 * `whole`.
 */
import type * as calls from '@/api/business/front/logistics'
import { ownCase } from '../../../areas/afterSale/own'
import { caseTrace } from '../../../areas/afterSale/views'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/business/front/logistics/afs/getTrace': (call) => {
    const trace = caseTrace(call.world, ownCase(call))
    return { ...trace, routeList: whole(call, trace.routeList) }
  },
} satisfies Answers<typeof calls>
