import {
  mobileAfterSaleAudit,
  mobileAfterSaleConfirmReceive,
  mobileAfterSaleDetail,
  mobileAfterSaleGetTradePassSign,
} from '@/api/business/seller/afterSale'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { once } from '@/utils/once'
import { accepted, dataOf, reportRefusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { pause } from '../pause'
import { SENT_BACK, verdictOf, type Decision } from './rules'

const LEAVE_MS = 500
const TRADE_PASSWORD = '200006'

export function useRefund() {
  const page = usePage()
  const { afsSn } = page.query
  const info = useLoad(() => dataOf(mobileAfterSaleDetail({ afsSn })), { report: reportRefusal })
  const verdict = once('decide', () => `${afsSn}_${info.data?.state}`)

  const decide = useSubmit(
    async (decision: Decision) => {
      const one = info.data!
      const call = one.state === SENT_BACK ? mobileAfterSaleConfirmReceive : mobileAfterSaleAudit
      toast((await verdict.send(() => page.wait(accepted(call(verdictOf(one, decision)))))).msg)
      await pause(page, LEAVE_MS)
      router.navigate({ path: '/seller_order/index', query: { navCurrent: 2 } })
    },
    { report: reportRefusal },
  )

  const goLcg = useSubmit(
    async () => {
      const pages = `${globalData.apiUrl}seller_account/index/`
      const sent = { afsSn, pageRetUrl: `${pages}lcg_back_index`, trxCode: TRADE_PASSWORD }
      const signed = await page.wait(dataOf(mobileAfterSaleGetTradePassSign(sent)))
      const query = { url: `${pages}lcg_login`, params: encodeURIComponent(JSON.stringify(signed)) }
      router.navigate({ path: '/pages/index/webviewLcg', query })
    },
    { report: reportRefusal },
  )

  return { info, decide, goLcg }
}
