import { ref, type Ref } from 'vue'
import { reportFailure, type Report } from './request'

type Submit<Args extends unknown[]> = ((...args: Args) => Promise<void>) & { busy: Ref<boolean> }

/**
 * Guards an action that must not run twice: taps are ignored until it has ended, and it ends on every outcome.
 * What it throws is told to the user. An action that answers 'leaving' stays busy: the page is about to close.
 */
export function useSubmit<Args extends unknown[]>(
  action: (...args: Args) => Promise<unknown>,
  { report = reportFailure }: { report?: Report } = {},
): Submit<Args> {
  const busy = ref(false)
  const submit = async (...args: Args) => {
    if (busy.value) return
    busy.value = true
    let hold = false
    try {
      hold = (await action(...args)) === 'leaving'
    } catch (error) {
      report(error)
    } finally {
      busy.value = hold
    }
  }
  return Object.assign(submit, { busy })
}
