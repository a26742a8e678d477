import { ref, shallowRef } from 'vue'
import { orderPayPayMethod, type PayMethod } from '@/api/business/front/orderPay'
import { spreaderBuyGiftBag, spreaderDoPay, spreaderGetInfo } from '@/api/spreader/front/spreader'
import { useMethodChoice } from '@/features/payment/methodChoice'
import { checkTyped, usePayPassword } from '@/features/payment/usePayPassword'
import { usePayApp } from '@/features/payment/usePayApp'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, isFromBackend, LoginExpired, Refusal, reportFailure, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { hasJustCorrected } from '@/utils/taps'

const LEAVE_MS = 1000
const CENTRE = '/extra/tshou/user/user'

const isPromoter = async () => !!(await dataOf(spreaderGetInfo())).isSpreader
/** Whether the member is a promoter already, which proves that a gift bag was paid. False if this cannot be checked. */
const isKnownPromoter = () => isPromoter().catch(() => false)

export function useGiftCashier() {
  const page = usePage()
  const chosen = shallowRef<PayMethod>()
  const password = ref('')
  const { canUseBalance } = usePayPassword()

  // Each request starts another purchase, so none is repeated. The backend refuses if a gift bag was already paid.
  const purchase = useLoad(() => dataOf(spreaderBuyGiftBag()), {
    immediate: false,
    renews: false,
    report: async (failure) =>
      failure instanceof Refusal && (await isKnownPromoter()) ? page.leave(CENTRE, 0) : reportFailure(failure),
  })
  void purchase.reload()
  const methods = useLoad(() => rowsOf(orderPayPayMethod({ source: 'app', type: 1 })), {
    report: sayNothing,
    fill: ([first]) => (chosen.value = first),
  })

  const choice = useMethodChoice(chosen, async (row) => {
    const { balanceAvailable, needPay } = purchase.data!
    return row.payMethod !== 'balance' || (await canUseBalance(balanceAvailable, needPay)) ? row : undefined
  })

  const checkPassword = () => checkTyped(password)

  function succeed() {
    toast('支付成功!', { icon: 'success', duration: 700 })
    return page.leave(CENTRE, LEAVE_MS)
  }
  const payApp = usePayApp({ isPaid: isPromoter, failed: '支付失败,请重试～', succeed })

  const doPay = useSubmit(
    async () => {
      if (hasJustCorrected()) return
      /** The password at the time of the tap. Undefined if its field was not shown yet. */
      const typed = chosen.value!.payMethod === 'balance' ? password.value : undefined
      if (!(await choice.settled())) return
      const { payType, payMethod } = chosen.value!
      if (payMethod === 'balance' && typed === undefined) return toast('请输入支付密码')
      const payPwd = payMethod === 'balance' ? typed : undefined
      try {
        const answer = await dataOf(spreaderDoPay({ payType, payMethod, paySn: purchase.data!.paySn, payPwd }), null)
        if (payMethod !== 'balance') return await payApp.pay(payMethod, answer)
      } catch (failure) {
        if (failure instanceof LoginExpired || !(await isKnownPromoter())) throw failure
      }
      return succeed()
    },
    {
      report(failure) {
        if (isFromBackend(failure)) password.value = ''
        reportFailure(failure)
      },
    },
  )

  const { choose, checking } = choice
  return { purchase, methods, chosen, password, choose, checking, checkPassword, doPay, unsure: payApp.unsure }
}
