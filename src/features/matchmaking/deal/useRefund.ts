/*
 * Previews a refund, applies for it and lists earlier refunds of the order. apply runs in two
 * steps: the first fetches a fresh preview and asks for confirmation, the second sends the
 * application and reloads both lists of data. The records matter beyond display, because the
 * number of failed refunds in them decides which request id is used.
 */
import { ref } from 'vue'
import type { RefundPreview, RefundRecord } from '@/api/zozorazor/deals'
import { refundApply, refundList, refundPreview } from '@/api/zozorazor/ly'
import { usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { tell, withRequestId } from '../shared/client'
import { fails, ofOrder, usableId, useConfirmedSubmit } from '../shared/steps'
import { fmtMoney } from '../shared/texts'
import { canApply } from './rules'

const FAILED = 4

export function useRefund() {
  const orderId = usableId(usePage().query.orderId)
  const preview = useLoad((): Promise<RefundPreview> => dataOf(refundPreview(ofOrder(orderId)), {}), {
    report: fails('退款试算失败'),
  })
  const records = useLoad(() => rowsOf(refundList(ofOrder(orderId))), { report: sayNothing })
  const reason = ref('')

  const apply = useConfirmedSubmit(
    async () => {
      // A failed reload gives undefined, so the application stops below without a dialog instead
      // of confirming an outdated amount.
      const now = await preview.getFresh().catch(sayNothing)
      if (now && !canApply(now)) toast('订单状态已更新，当前不可申请退款')
      if (!now || !canApply(now)) return false
      const content = `预计退款 ${fmtMoney(now.actualAmt)}，提交后不可撤销。`
      return modal({ title: '确认提交退款', content })
    },
    async () => {
      const wish = { orderId, reason: reason.value || '用户申请退款' }
      // A retry keeps its request id, even with another reason. After a failed refund, a new application gets a new id.
      const failed = records.data?.filter(({ refundStatus }) => refundStatus === FAILED).length ?? 0
      // The count of failed refunds is part of what identifies the application: with 0 failed a
      // retry repeats the id, and once a refund has failed the count is 1 and a new id is made. If
      // the records did not load, the count is 0.
      const answer = withRequestId('refund', orderId, failed, (requestId) => refundApply({ ...wish, requestId }))
      const { refundNo, actualAmt }: Partial<RefundRecord> = await dataOf(answer, {})
      void tell('退款已受理', `退款单 ${refundNo ?? ''}，预计退回 ${fmtMoney(actualAmt)}，可在本页查看进度。`)
      // Remove the old preview, which would offer to apply again.
      void preview.reload({ keep: false })
      void records.reload()
    },
    fails('退款申请失败'),
  )

  return { preview, records, reason, apply }
}
