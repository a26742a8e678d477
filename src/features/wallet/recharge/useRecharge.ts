/*
 * Lets a member choose an amount and a payment method, asks the backend for payment data and hands
 * it to the payment app. `usePayApp` gets `isPaid` and `succeed`, so the outcome can come from the
 * app's report or from the list of paid recharges. With `rechargeSn`, the amount is left to the
 * backend and the recharge is recognised by its id.
 */
import { computed, ref } from 'vue'
import { orderPayPayMethod, type PayMethod } from '@/api/business/front/orderPay'
import {
  balanceRechargeList,
  balanceRechargeRecharge,
  balanceRechargeRechargeContinue,
} from '@/api/member/front/balanceRecharge'
import { usePayApp } from '@/features/payment/usePayApp'
import { router, usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { isInCampusApp } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { hasNewRow } from '@/utils/duplicateGuard'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { checkAmount } from './rules'

/**
 * Leaves time to read the success message.
 */
const BACK_MS = 1000

/** Recharges the balance. With `rechargeSn` in the query, it pays an earlier recharge. */
export function useRecharge() {
  const page = usePage()
  const { rechargeSn, rechargeId = '', payMethodType, balance = '' } = page.query
  const preset = ref<number>()
  const typed = ref('')
  const method = ref<PayMethod>()

  const methods = useLoad(() => rowsOf(orderPayPayMethod({ source: 'app', type: 2 })), {
    report: sayNothing,
    fill: ([first]) => (method.value = first),
  })
  // The first method in the list is preselected without this check, so `confirm` must test the
  // chosen one again.
  const isHidden = ({ payMethod }: PayMethod) => payMethod === 'wx' && isInCampusApp()

  function checkTyped() {
    // `balance` is text from the query. If it is missing or not a number, it counts as 0.
    const { amount, message } = checkAmount(typed.value, parseFloat(balance) || 0)
    typed.value = amount
    toast(message)
  }

  function succeed() {
    toast('充值成功')
    if (payMethodType === 'rechargeBalance') return page.leave('/expackage/recharge/list', 0)
    // The page below this one shows the recharge and must load it again. If there is none, the
    // index is -1 and nothing is called.
    if (payMethodType === 'rechargeDetail')
      router.pages[router.pages.indexOf(page) - 1]?.exposed.getDetail?.(rechargeId)
    return page.leave(undefined, BACK_MS)
  }

  // The server's time just before the request, so that a recharge created by it isn't older than
  // this.
  let sentAt = 0
  /** Whether the last submitted recharge is in the list of paid ones. */
  async function isPaid() {
    const paid = await rowsOf(balanceRechargeList({ current: 1, pageSize: 50, payState: 2 }))
    // An earlier recharge was created before `sentAt`, so its time can't show that it has been
    // paid now.
    if (rechargeSn) return paid.some((row) => String(row.rechargeId) === rechargeId)
    return hasNewRow(
      paid.map(({ createTime }) => createTime),
      sentAt,
    )
  }

  const payApp = usePayApp({ isPaid, failed: '充值失败,请重试～', succeed })

  const confirm = useSubmit(async () => {
    const chosen = method.value
    // A chosen preset takes precedence over typed text. An empty text counts as no amount below.
    const amount = preset.value ?? typed.value
    if (!chosen || !passes(isHidden(chosen) && '请选择充值方式！', !rechargeSn && !amount && '请设置充值金额')) return
    const { payType, payMethod } = chosen
    // Must be set before the request goes out, as `isPaid` compares the rows with it.
    sentAt = serverNow()
    const asking = rechargeSn
      ? dataOf(balanceRechargeRechargeContinue({ rechargeSn, payType, payMethod }), null)
      : dataOf(balanceRechargeRecharge({ amount, payType, payMethod }), null)
    const answer = await page.wait(asking)
    // If the member has left during the request, the payment app must not open over another page.
    if (!page.isTop) return
    // Keeps the button from submitting again while the page waits to close.
    if (await payApp.pay(payMethod, answer)) return 'leaving'
    await methods.reload()
    // The member may have chosen another method while the list was loading.
    if (method.value === chosen) method.value = methods.data?.[0]
  })

  // Empty until the methods have loaded.
  const shownMethods = computed(() => methods.data?.filter((row) => !isHidden(row)) ?? [])
  return {
    isNew: !rechargeSn,
    preset,
    typed,
    checkTyped,
    methods,
    shownMethods,
    method,
    confirm,
    unsure: payApp.unsure,
  }
}
