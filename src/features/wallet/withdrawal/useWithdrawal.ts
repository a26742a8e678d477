/*
 * Runs a withdrawal in two steps. `apply` makes sure the fee terms are loaded, checks the amount
 * and opens the password popup; `submit` verifies the password, sends the application through the
 * duplicate guard and leaves for the records. Account, balance and settings load separately and
 * meet in computed values. `isAsking` links the steps: closing the popup while the password is
 * being verified stops the application.
 */
import { computed, ref, watch } from 'vue'
import { cashLogApplyWithdraw, cashLogVerifyPwd } from '@/api/member/front/memberCash'
import { settingGetSettings } from '@/api/system/front/setting'
import { router, usePage } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { requestMerchantTransfer } from '@/platform/wechat'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isOutcomeUnknown, reportFailure, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { useBalance } from '../useBalance'
import { application, checkWithdrawal, feePreview, WECHAT } from './rules'
import { useAccountChoice } from './useAccountChoice'
import { RECORDS, withdrawing } from './withdrawing'

/**
 * `terms` reads the values by position, so a change of order here must be made there too.
 */
const SETTINGS = 'min_withdraw_amount,withdraw_alipay_fee,withdraw_wx_fee,member_withdraw_tip,max_withdraw_amount'

export function useWithdrawal() {
  const page = usePage()
  const choice = useAccountChoice()
  const balance = useBalance({ report: sayNothing })
  // Falls back to the stored balance until a fresh one has loaded, or if loading fails. With
  // neither, the value is undefined and sets no limit.
  const available = computed(() => (balance.data ?? storage.get('MEMBER_BALANCE'))?.balanceAvailable)
  const amount = ref('')

  const settings = useLoad(() => dataOf(settingGetSettings({ names: SETTINGS })), { report: sayNothing })
  const terms = computed(() => {
    const [least, alipayRate, wechatRate, tip, most] = (settings.data ?? []).map((value) => value ?? '')
    // Before an account is chosen, the WeChat rate is shown if WeChat is on, otherwise the Alipay
    // rate.
    const toWechat = choice.chosen ? choice.chosen.accountCode === WECHAT : choice.wechatOn
    return { least, most, tip, rate: (toWechat ? wechatRate : alipayRate) || '0' }
  })
  const termText = (text: string) => (settings.data ? text : '--')
  // At a rate of 0.6, 50 yuan costs 30 cents. For 10 yuan the result of 6 cents is raised to the
  // minimum of 10.
  const preview = computed(() => feePreview(amount.value, terms.value.rate))

  const isAsking = ref(false)
  const password = ref('')
  const error = ref('')
  watch(password, () => (error.value = ''))

  function closePopup() {
    isAsking.value = false
    password.value = error.value = ''
  }

  const apply = useSubmit(async () => {
    // The member must know the fee before applying.
    const known = await settings.getOrLoad().catch(() => void toast('暂时无法获取手续费，请稍后再试'))
    if (!known) return
    const checked = checkWithdrawal(amount.value, {
      hasAccount: !!choice.chosen,
      least: terms.value.least,
      most: terms.value.most,
      available: available.value,
    })
    // If 80 is typed and 50 is available, the field drops to the maximum and the popup stays
    // closed, so the member has to confirm the lowered amount with another tap.
    amount.value = checked.amount
    toast(checked.message)
    isAsking.value = !checked.message
  })

  async function sayUnknown() {
    const content = '没有收到提现结果。是否已提交，请在「提现记录」中查看。'
    if (!(await modal({ title: '提示', content, confirmText: '查看记录' }))) return
    if (page.closed) router.navigate(RECORDS)
    else page.leave(RECORDS, 0)
  }

  const withdrawal = withdrawing()
  const submit = useSubmit(async () => {
    if (!password.value) return void (error.value = '请输入平台支付密码')
    if (!choice.chosen) return closePopup()
    // Fixes the data before the first wait, so later changes to the form do not alter what is
    // sent.
    const sent = { ...application(choice.chosen, amount.value, password.value), openId: storage.get('OPEN_ID') }
    // A failure here is outside the `try`: no application has been sent yet, and the popup stays
    // open for another attempt.
    await page.wait(accepted(cashLogVerifyPwd({ payPwd: sent.payPwd })))
    // The member has closed the popup or the page meanwhile.
    if (!isAsking.value || page.closed) return

    try {
      // The guard gets only these fields to describe the withdrawal, without the payment password.
      const { accountCode, accountId, cashAmount } = sent
      const apply = () => page.wait(accepted(cashLogApplyWithdraw(sent)))
      const answer = await withdrawal.send(apply, { accountCode, accountId, cashAmount })
      const transfer = answer?.data
      closePopup()
      // `wxType` is set only for WeChat accounts. The page is left without waiting for the
      // member's confirmation in WeChat.
      if (sent.wxType && transfer?.canConfirm && !Number(transfer.receiveState))
        requestMerchantTransfer(transfer).catch(reportFailure)
      else toast(answer?.msg ?? '提现申请已提交')
      return page.leave(RECORDS, 0)
    } catch (failure) {
      // A definite failure is rethrown and leaves the popup open. A cancellation closes it
      // silently, and an unknown outcome continues below.
      if (!isOutcomeUnknown(failure) && !(failure instanceof Cancelled)) throw failure
      closePopup()
      if (!isOutcomeUnknown(failure)) return
      // The withdrawal may have gone through, so what the open pages have loaded may be out of
      // date.
      router.pages.forEach((open) => open.invalidate())
      void sayUnknown()
    }
  })

  return { choice, available, amount, terms, termText, preview, apply, isAsking, password, error, closePopup, submit }
}
