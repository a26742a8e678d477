import { shallowRef, type Ref } from 'vue'
import type { PayMethod } from '@/api/business/front/orderPay'
import { usePage } from '@/platform/page'
import { reportFailure } from '@/utils/request'

/** Lets the buyer choose a payment method. `take` checks a method and returns undefined if it cannot be used. */
export function useMethodChoice(
  chosen: Ref<PayMethod | undefined>,
  take: (row: PayMethod) => Promise<PayMethod | undefined>,
) {
  const page = usePage()
  /** The latest choice, while `take` checks it. */
  const checking = shallowRef<{ payMethod: string; taken: Promise<PayMethod | undefined> }>()

  async function choose(row: PayMethod) {
    // A second check of the same method would offer to set a password twice.
    if (checking.value?.payMethod === row.payMethod) return
    const taken = take(row).catch((failure) => void reportFailure(failure))
    const own = (checking.value = { payMethod: row.payMethod, taken })
    const found = await taken
    if (checking.value !== own) return
    checking.value = undefined
    if (found) chosen.value = found
  }

  /** Waits for a running check. Returns false if the method that was tapped last cannot be used. */
  async function settled() {
    const choice = checking.value
    return !choice || (!!(await choice.taken) && page.isTop && chosen.value?.payMethod === choice.payMethod)
  }

  return { checking, choose, settled }
}
