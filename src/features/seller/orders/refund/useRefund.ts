/*
 * Loads one refund case and offers the two ways to act on it: sending a decision, or handing over
 * to the depository to check the trading password. A decision needs the loaded record, since its
 * state selects both the endpoint and the shape of the request.
 */
import {
  mobileAfterSaleAudit,
  mobileAfterSaleConfirmReceive,
  mobileAfterSaleDetail,
} from '@/api/business/seller/afterSale'
import { handOff, TRANSACTIONS } from '@/features/seller/shared/depository'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, reportRefusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { endAtList } from '../endAtList'
import { SENT_BACK, verdictOf, type Decision } from './rules'

const DESK = { path: '/seller_order/index', query: { navCurrent: 2 } } as const
const LEAVE_MS = 500

export function useRefund() {
  const page = usePage()
  const { afsSn } = page.requireQuery('afsSn')
  const info = useLoad(() => dataOf(mobileAfterSaleDetail({ afsSn })), { report: reportRefusal })
  // The state is part of the key, so the decision about a request and the later one about its
  // returned goods differ: `A_100` and then `A_102`.
  const verdict = duplicateGuard('decide', () => `${afsSn}_${info.data?.state}`, { records: DESK })

  const decide = useSubmit(async (decision: Decision) => {
    const one = info.data!
    // This must test the same state as `verdictOf`, which shapes the body for the chosen endpoint.
    const call = one.state === SENT_BACK ? mobileAfterSaleConfirmReceive : mobileAfterSaleAudit
    toast((await verdict.send(() => page.wait(accepted(call(verdictOf(one, decision)))))).msg)
    return endAtList(page, DESK, LEAVE_MS)
  })

  const goLcg = useSubmit(() => handOff(page, TRANSACTIONS.tradePassword, { afsSn }), { report: reportRefusal })

  return { info, decide, goLcg }
}
