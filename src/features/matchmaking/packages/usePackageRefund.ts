import { ref, shallowRef } from 'vue'
import type { MemberOrder, PackageRefund, RefundWish } from '@/api/zozorazor/packages'
import { toast } from '@/platform/ui'
import type { Load } from '@/utils/load'
import type { Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { fails, sendOnce } from '../shared/steps'

/** Asks for a reason and applies for a package refund: `<PromptDialog v-model="shown" @confirm="send">`. */
export function usePackageRefund(
  call: (wish: RefundWish) => Promise<Answer<PackageRefund>>,
  orders: Load<MemberOrder[]>,
  applied: (refund: PackageRefund, order: MemberOrder) => void,
) {
  const order = shallowRef<MemberOrder>()
  const shown = ref(false)

  function open(of: MemberOrder) {
    order.value = of
    shown.value = true
  }

  const send = useSubmit(
    async (text: string) => {
      const of = order.value
      if (!of) return
      const wish = { moId: of.moId, reason: text || '用户申请退款' }
      const refundNo = () => orders.data?.find(({ moId }) => moId === of.moId)?.refundNo
      const answer = await sendOnce('ly_package_refund', of.moId, () => call(wish), orders, refundNo)
      shown.value = false
      if (answer) applied(answer.data ?? {}, of)
      else toast('退款申请已提交')
      void orders.reload()
    },
    { report: fails('退款申请失败') },
  )

  return { order, shown, open, send }
}
