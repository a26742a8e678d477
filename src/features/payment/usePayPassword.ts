import type { Ref } from 'vue'
import { orderPayPayPwdCheck } from '@/api/business/front/orderPay'
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { passwordMessage } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing, type Answer } from '@/utils/request'
import { noteCorrection } from '@/utils/taps'
import type { Amount } from '@/utils/types'
import { covers } from './rules'

/** Offers to set a pay password, and waits for the member's decision. */
export async function offerPayPassword() {
  const wanted = await modal({ title: '温馨提示!', content: '未设置支付密码', confirmText: '立即设置' })
  if (wanted) router.navigate({ path: '/expackage/account/managePwd', query: { source: 'set_pay' } })
}

/** Checks the password when its field loses focus. Clears an invalid one, and stops the same tap from submitting. */
export function checkTyped(password: Ref<string>) {
  if (!passwordMessage(password.value)) return
  toast('请输入6~20位英文、数字或符号', { duration: 1000 })
  if (password.value) noteCorrection()
  password.value = ''
}

/** Loads whether the member has a pay password, each time the page is shown: another page may have set it. */
export function usePayPassword(check: () => Promise<Answer<boolean>> = orderPayPayPwdCheck) {
  const page = usePage()
  let asking: Promise<boolean>
  const ask = () => (asking = dataOf(check(), false))
  useLoad(ask, { onShow: true, report: sayNothing })

  /** Whether the member has a pay password. Rejects if there is no response, so that nobody sets a second one. */
  const hasSetPassword = () => asking.catch(ask)

  /** Returns whether the balance can pay this amount. If not, the member is told why, unless the page was left. */
  async function canUseBalance(balance: Amount | undefined, due: Amount | undefined) {
    const isSet = await hasSetPassword()
    if (!page.isTop) return false
    if (!isSet) {
      void offerPayPassword()
      return false
    }
    if (covers(balance, due)) return true
    toast('您的余额不足,请选择其他支付方式！')
    return false
  }
  return { hasSetPassword, canUseBalance }
}
