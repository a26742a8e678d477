import { shallowRef, type Ref } from 'vue'
import type { PayMethod } from '@/api/business/front/orderPay'
import { usePage } from '@/platform/page'
import { reportFailure } from '@/utils/request'

/** Chooses a way to pay; `take` answers the row, or nothing where the backend says that it cannot be used. */
export function useMethodChoice(
  chosen: Ref<PayMethod | undefined>,
  take: (row: PayMethod) => Promise<PayMethod | undefined>,
) {
  const page = usePage()
  /** The last choice, while the backend is asked. */
  const checking = shallowRef<{ payMethod: string; taken: Promise<PayMethod | undefined> }>()

  async function choose(row: PayMethod) {
    // Twice asked, it would twice offer to set a password.
    if (checking.value?.payMethod === row.payMethod) return
    const taken = take(row).catch((failure) => void reportFailure(failure))
    const own = (checking.value = { payMethod: row.payMethod, taken })
    const found = await taken
    if (checking.value !== own) return
    checking.value = undefined
    if (found) chosen.value = found
  }

  /** Whether one pays with what was tapped last: never with the method from before a choice that is still being checked. */
  async function settled() {
    const choice = checking.value
    return !choice || (!!(await choice.taken) && page.isTop && chosen.value?.payMethod === choice.payMethod)
  }

  return { checking, choose, settled }
}
