import { computed, ref, watch } from 'vue'
import type { Job, JobWallet } from '@/api/workcore/records'
import { jobDetail, payByBalance, payInfo, payWallet } from '@/api/workcore/wc'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { toCents } from '@/utils/money'
import { accepted, dataOf, isOutcomeUnknown, isTransient, Refusal, sayNothing, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, OFFLINE, toastDone } from '../shared/client'
import { isGiven, isPaid, money } from '../shared/texts'

const ASK_AGAIN_MS = 3000

/** Pays the escrow (托管) of a job from the member's balance. */
export function usePay(jobId: string) {
  const page = usePage()
  const payPwd = ref('')
  const settingPassword = ref(false)
  /** Whether a payment was sent whose outcome could not be checked yet. */
  const unsure = ref(false)
  /** Whether a payment was refused for lack of a pay password. The wallet may report a password all the same. */
  let needsNewPassword = false

  let returned = false
  page.on('hide', () => (returned = true))
  const options = (refused: string) => ({
    immediate: !!jobId,
    onShow: !!jobId,
    report: ((failure) => (returned ? sayNothing : failsWith(refused, OFFLINE))(failure)) as Report,
  })
  const info = useLoad(async () => {
    const job = await dataOf(payInfo({ jobId }))
    if (!job.jobId) throw new Refusal(undefined)
    return job
  }, options('支付信息加载失败'))
  const wallet = useLoad<JobWallet>(() => dataOf(payWallet({ jobId })), options('余额信息加载失败'))

  const needPay = computed(() => Number(wallet.data?.needPay ?? info.data?.actualPayAmount) || 0)
  const shortfall = computed(() => {
    const balance = wallet.data?.balanceAvailable
    return isGiven(balance) ? Math.max(0, toCents(needPay.value) - toCents(balance)) / 100 : 0
  })
  const notePassword = (payPwdSet: boolean) => (wallet.data = { ...wallet.data, payPwdSet })

  const query = () => ({ jobId, jobNo: encodeURIComponent(info.data?.jobNo ?? '') })
  const fail = (reason: string, short = 0) =>
    page.leave(() => {
      const opened = router.redirect({ path: '/wc/pay/fail', query: { ...query(), short } })
      opened?.channel.emit('payFailure', reason)
    }, 0)

  function succeed() {
    toastDone('支付成功')
    return page.leave({ path: '/wc/publish/success', query: query() }, 800)
  }

  /** Loads the job after a payment with an unknown outcome. Retries until the backend answers clearly. */
  async function outcome(): Promise<Job | undefined> {
    for (;;) {
      try {
        return (await dataOf(jobDetail({ jobId }))).job
      } catch (failure) {
        if (!isTransient(failure)) throw failure
        unsure.value = true
        await new Promise<void>((end) => page.timeout(end, ASK_AGAIN_MS))
      }
    }
  }

  const pay = useSubmit(async () => {
    const known = await wallet.getOrLoad()
    if (!known) return
    if (!known.payPwdSet) return (settingPassword.value = true)
    if (!payPwd.value) return toast('请输入支付密码')
    // The member may have topped up the balance since it was loaded.
    if (shortfall.value) wallet.data = await dataOf(payWallet({ jobId }))
    if (shortfall.value) return fail(`余额不足，还差 ${money(shortfall.value)}`, shortfall.value)
    try {
      await accepted(payByBalance({ jobId, payPwd: payPwd.value }))
      return succeed()
    } catch (failure) {
      if (isOutcomeUnknown(failure)) {
        const job = await outcome()
        return isPaid(job) ? succeed() : fail('网络异常，支付未完成')
      }
      if (!(failure instanceof Refusal)) throw failure
      const reason = failure.message || '支付失败，请稍后重试'
      if (!reason.includes('支付密码') || !reason.includes('设置')) return fail(reason)
      needsNewPassword = true
      notePassword(false)
      settingPassword.value = true
      toast('请先设置支付密码后再支付')
    } finally {
      payPwd.value = ''
      unsure.value = false
    }
  })

  function passwordSet() {
    settingPassword.value = false
    needsNewPassword = false
    notePassword(true)
    payPwd.value = ''
    toast('支付密码设置成功，请输入密码支付')
  }
  // If the response to setting the first password was lost, `payPwdSet` shows that it has succeeded.
  watch(
    () => wallet.data?.payPwdSet,
    (isSet) => isSet && settingPassword.value && !needsNewPassword && passwordSet(),
  )

  return { info, wallet, needPay, shortfall, payPwd, settingPassword, unsure, pay, passwordSet }
}
