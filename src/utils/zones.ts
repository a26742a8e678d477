import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { isOk, LoginExpired, Refusal, sayNothing, type Answer, type Report } from './request'

// The jobs and matchmaking zones tell their failures alike.

export const OFFLINE = '网络异常，请稍后重试'

/** Their backends give a text in one of two fields. */
export const toastError = (answer: (Answer & { message?: string }) | undefined, fallback: string) =>
  toast(answer?.msg || answer?.message || fallback, { duration: 2200 })

/** `refused` stands for an answer without a text of its own, `offline` for none at all (null: nothing is said). */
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
