import { computed, ref } from 'vue'
import { mobileApplyProcess } from '@/api/seller/seller/apply'
import { mobilePayRegisterPay } from '@/api/seller/seller/pay'
import { payAppOrder } from '@/features/payment/rules'
import { dropBill } from '@/features/seller/shared/profile/business'
import { usePage } from '@/platform/page'
import { Cancelled, pay as payInApp, type PaymentOrder } from '@/platform/payment'
import { wasUnavailable } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { reported } from '@/utils/answers'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { isSignedIn, openLogin } from '@/utils/login'
import { dataOf, Refusal, reportAs, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { FEE_DUE, isFree, SETTLED } from './result'

const SUCCESS_MS = 1000
const ASK_MS = 3000
const REPORT_MS = 3000
const FAILED = '支付失败,请重试～'
const question = '这笔入驻费可能已经支付。请稍后再查看入驻结果。再次提交可能重复付款。'

const refusal = (msg: string) => new Refusal({ state: 255, msg, data: null })

/** Pays in the payment app. Only a cancelled payment is surely unpaid; after other failures the outcome is unknown. */
const inPayApp = (order: PaymentOrder) =>
  reported(payInApp(order), REPORT_MS).catch((failure) => {
    if (!(failure instanceof Cancelled)) throw new Refusal(undefined, FAILED)
    // If the browser cannot pay, a message about the phone app is already shown.
    if (!wasUnavailable(failure)) toast(FAILED)
    throw failure
  })

/** Loads the progress of the shop application (入驻) and pays its fee. */
export function useResult() {
  const page = usePage()
  const showPayment = ref(false)
  const isPaid = ref(false)

  if (!isSignedIn()) {
    useStore().logout()
    page.later(0, () => openLogin({ returnTo: page }))
  }
  const process = useLoad(() => (isSignedIn() ? dataOf(mobileApplyProcess()) : Promise.reject(refusal('请先登录'))), {
    // Deletes the accounts stored for the application: it has arrived, even if the response was lost.
    fill: ({ applyStep }) => void (applyStep && dropBill()),
    renews: true,
    report: sayNothing,
  })
  // The phone knows of a payment before the backend does.
  const step = computed(() => (isPaid.value ? SETTLED : Number(process.data?.applyStep)))

  // Checks again and again, because a payment that seemed to fail may have succeeded.
  let stopAsking = () => {}
  function askUntilPaid() {
    stopAsking()
    stopAsking = page.interval(() => {
      if (step.value !== FEE_DUE) stopAsking()
      else if (!process.loading) void process.reload()
    }, ASK_MS)
  }

  /** Whether the fee has arrived. Never `false`: a payment that is missing now may still come in. */
  async function arrived() {
    await process.reload()
    return step.value === SETTLED || undefined
  }

  const pay = useSubmit(
    async (payMethod: string) => {
      if (step.value !== FEE_DUE) return
      const { paySn = '', payAmount } = process.data!
      const answer = await page.wait(dataOf(mobilePayRegisterPay({ payMethod, paySn, payType: 'APP' }), null))
      if (!isFree(payAmount)) {
        const order = answer && payAppOrder(payMethod, answer.payData)
        if (!order) throw refusal('支付失败~')
        // `keeps` guards after a success, too: the backend hears of it late, and a reload must not pay twice.
        askUntilPaid()
        await duplicateGuard('settlementFee', paySn, { arrived, question, keeps: true }).send(() => inPayApp(order))
      }
      showPayment.value = false
      toast('支付成功!', { icon: 'success', duration: 700 })
      page.timeout(() => (isPaid.value = true), SUCCESS_MS)
      // Keeps the button busy, so that the fee is not paid again before the step changes.
      return 'leaving'
    },
    { report: reportAs({ lost: '支付失败~' }) },
  )

  return { process, step, showPayment, pay }
}
