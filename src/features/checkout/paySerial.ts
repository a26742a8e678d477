import { orderPayCheckConstructToPay, orderPayPayInfo, type PayInfo } from '@/api/business/front/orderPay'
import { isAlreadyPaid } from '@/features/payment/rules'
import type { Page } from '@/platform/page'
import { dataOf, Refusal, reportRefusal, sayNothing } from '@/utils/request'

const ASK_MS = 500
const READY = 3
const FAILED = 2

export type Outcome = { state: 'ready'; info: PayInfo } | { state: 'failed' } | { state: 'over'; msg: string }

interface Options {
  inBank?: boolean
  orderSn?: string
  payFrom?: number
  giftId?: string
}

/**
 * Follows a submitted order until it can be paid, has failed or is over; the first such answer counts. The order exists
 * meanwhile, so no other answer and no lost connection ends the wait. A hidden page rests.
 */
export function followPaySerial(page: Page, paySn: string, { inBank, ...asked }: Options): Promise<Outcome> {
  return new Promise((resolve) => {
    let isDecided = false
    let isTold = false

    async function ask() {
      try {
        const info = await dataOf(
          inBank ? orderPayCheckConstructToPay({ paySn }) : orderPayPayInfo({ paySn, payFrom: 1, ...asked }),
        )
        if (Number(info.dealState) === READY) decide({ state: 'ready', info })
        else if (Number(info.dealState) === FAILED) decide({ state: 'failed' })
      } catch (failure) {
        if (failure instanceof Refusal && isAlreadyPaid(failure)) return decide({ state: 'over', msg: failure.message })
        if (isDecided || isTold) return sayNothing(failure)
        isTold = failure instanceof Refusal
        reportRefusal(failure)
      }
    }

    const start = () => page.interval(ask, ASK_MS)
    let stop = start()
    const ends = [page.on('hide', () => stop()), page.on('show', () => (stop(), (stop = start())))]

    function decide(outcome: Outcome) {
      isDecided = true
      stop()
      ends.forEach((end) => end())
      resolve(outcome)
    }

    if (inBank) void ask()
  })
}
