/*
 * Lists the signed-in member's balance changes page by page, with both amounts formatted as yuan.
 */
import type * as calls from '@/api/member/front/balanceLog'
import { applyAfterSaleDeadlines } from '../../../areas/afterSale/steps'
import { cents, paged, yuan, type Answers } from '../../../core'

export default {
  'GET v3/member/front/balanceLog/list': (call) => {
    // Runs before the logs are read, so that whatever the deadlines change already counts in this
    // answer.
    applyAfterSaleDeadlines(call.world)
    const { memberId } = call.member()
    // A missing state becomes `NaN` and 0 stays 0; both are falsy and turn the filter off.
    const state = Number(call.data.state)
    const rows = call.world.balanceLogs
      .filter((one) => one.memberId === memberId && (!state || one.state === state))
      .map((one) => ({ ...one, changeValue: yuan(cents(one.changeValue)), freezeValue: yuan(cents(one.freezeValue)) }))
    return paged(call, rows)
  },
} satisfies Answers<typeof calls>
