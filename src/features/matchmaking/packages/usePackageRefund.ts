import { ref, shallowRef } from 'vue'
import type { MemberOrder, PackageRefund, RefundWish } from '@/api/zozorazor/packages'
import { once } from '@/utils/once'
import { dataOf, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { fails } from '../shared/steps'

/** The dialog that asks for the reason of a package's refund, and sends it: `<PromptDialog v-model="shown" @confirm="send">`. */
export function usePackageRefund(
  call: (wish: RefundWish) => Promise<Answer<PackageRefund>>,
  reload: () => unknown,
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
      const refund = await once('ly_package_refund', `${of.moId}_${of.refundNo ?? ''}`).send(() =>
        dataOf(call(wish), {}),
      )
      shown.value = false
      applied(refund, of)
      void reload()
    },
    { report: fails('退款申请失败') },
  )

  return { order, shown, open, send }
}
