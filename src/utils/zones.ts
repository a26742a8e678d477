import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { isOk, LoginExpired, Refusal, sayNothing, type Answer, type Report } from './request'

// The jobs and matchmaking zones show their errors in the same way.

export const OFFLINE = '网络异常，请稍后重试'

/** Shows the text of a response, which these backends send as `msg` or `message`. */
export const toastError = (answer: (Answer & { message?: string }) | undefined, fallback: string) =>
  toast(answer?.msg || answer?.message || fallback, { duration: 2200 })

/** Makes a `report` option. `refused`: for a refusal without text. `offline`: for a missing response; null hides it. */
export const failsWith =
  (refused: string, offline: string | null = '网络异常'): Report =>
  (failure) => {
    sayNothing(failure)
    if (failure instanceof Refusal) {
      const { answer, message } = failure
      toastError(isOk(answer) ? undefined : answer, (!answer && message) || refused)
    } else if (offline && !(failure instanceof LoginExpired || failure instanceof Cancelled))
      toastError(undefined, offline)
  }
