/*
 * Turns the backend's verdict on a points exchange into true or false. A refusal that carries data
 * ends as false, shown either through the shared `exception` or as a toast, while other failures
 * are thrown on to the caller.
 */
import { shallowRef } from 'vue'
import { checkRefusalOf, type CheckRefusal } from '@/api/business/front/orderOperate'
import { integralOrderOperateCheck, type ExchangeCheck } from '@/api/integral/front/orderOperate'
import { toast } from '@/platform/ui'
import { accepted, Refusal } from '@/utils/request'

export const OFFER_CHANGED = 5
const PRICE_CHANGED = 7

/** Asks the backend whether an exchange is possible. `ExchangePop` shows a changed price or offer (`exception`). */
export function useExchangeCheck() {
  const exception = shallowRef<CheckRefusal>()

  async function mayExchange(exchange: ExchangeCheck) {
    try {
      await accepted(integralOrderOperateCheck(exchange))
      return true
    } catch (failure) {
      const reason = failure instanceof Refusal && (failure.answer?.data as CheckRefusal | null)
      // A refusal without data is thrown as well, so callers must still expect a rejected promise.
      if (!reason) throw failure
      if (checkRefusalOf(failure) && [OFFER_CHANGED, PRICE_CHANGED].includes(Number(reason.state)))
        exception.value = reason
      else toast(reason.stateValue || failure.message)
      return false
    }
  }

  return { exception, mayExchange }
}
