import type { PayAnswer } from '@/api/business/front/orderPay'
import { Cancelled, pay } from '@/platform/payment'
import { shownToast, toast } from '@/platform/ui'
import { sayNothing } from '@/utils/request'
import { walletOrder } from './rules'

const WALLETS = ['wx', 'alipay']
const ASK_MS = 1000
const TIMES = 4

interface Payment {
  /** A payment app may report a failure although it has taken the money, of which the backend hears a moment later. */
  isPaid: () => Promise<unknown>
  /** What the member reads when nothing was paid. */
  failed: string
}

/** Whether the phone's payment app has taken the money that the backend's answer asks for. */
export async function paidInWallet(payMethod: string, answer: PayAnswer | null, { isPaid, failed }: Payment) {
  const order = WALLETS.includes(payMethod) && !answer?.actionType && walletOrder(payMethod, answer?.payData)
  try {
    if (order) return await pay(order).then(() => true)
  } catch (failure) {
    // A browser has just said that paying needs the phone app; trying again would not help.
    if (failure instanceof Cancelled && shownToast.value?.text === failure.message) return false
    for (let asked = 1; asked <= TIMES; asked++) {
      if (await isPaid().catch(sayNothing)) return true
      if (asked < TIMES) await new Promise((resolve) => setTimeout(resolve, ASK_MS))
    }
  }
  toast(failed)
  return false
}
