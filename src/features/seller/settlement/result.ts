import { router, type Page } from '@/platform/page'
import { useStore } from '@/store'
import appEvent, { hostRecord } from '@/utils/app-event'
import type { Amount } from '@/utils/types'

export const [SUBMITTED, FEE_DUE, REFUSED, SETTLED] = [1, 2, 3, 4]

interface Step {
  state: 'waiting' | 'success' | 'failure'
  title: string
  /** Text after the amount due. If it is undefined, the step does not show the fee. */
  unit?: string
}

export const STEPS: Record<number, Step | undefined> = {
  [SUBMITTED]: { state: 'waiting', title: '申请已提交，请等待管理员审核', unit: '' },
  [FEE_DUE]: { state: 'success', title: '您的审核已通过，请选择\n支付方式并缴纳费用', unit: '元' },
  [REFUSED]: { state: 'failure', title: '审核不通过' },
  [SETTLED]: { state: 'success', title: '入驻成功' },
}

/** Whether the first number in the fee's text is 0. A text without a number counts as a fee. */
export const isFree = (payAmount: Amount = '') => Number(/\d+(\.\d+)?/.exec(String(payAmount))?.[0]) === 0

/** Leaves the pages of the shop application (入驻): returns to the host app, or else opens the buyers' home page. */
export function toBack(page: Page, afterMs = 0) {
  const host = hostRecord()
  if (host) appEvent.closeWebViewQel(host)
  else {
    useStore().setUserType('member')
    page.later(afterMs, () => router.relaunch('/pages/index/index'))
  }
  return true
}
