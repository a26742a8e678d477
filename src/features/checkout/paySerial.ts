import { orderPayCheckConstructToPay, orderPayPayInfo, type PayInfo } from '@/api/business/front/orderPay'
import { isPaidOrClosed, refusalsInARow } from '@/features/payment/rules'
import type { Page } from '@/platform/page'
import { modal } from '@/platform/ui'
import { toCents, toYuan, twoDecimals } from '@/utils/money'
import { dataOf, Refusal, reportRefusal, sayNothing } from '@/utils/request'

const ASK_MS = 500
const READY = 3
const FAILED = 2

export type Outcome =
  | { state: 'ready'; info: PayInfo }
  | { state: 'failed' }
  /** over: the order was paid or closed. refused: the backend has refused several requests in a row. */
  | { state: 'over'; msg: string }
  | { state: 'refused'; msg: string }

interface Options {
  inBank?: boolean
  orderSn?: string
  payFrom?: number
  giftId?: string
}

/**
 * Asks the backend about a submitted order until it can be paid, has failed or is over. A lost response or a single
 * refusal does not end this, because the order already exists. No requests are sent while the page is hidden.
 */
export function followPaySerial(page: Page, paySn: string, { inBank, ...asked }: Options): Promise<Outcome> {
  return new Promise((resolve) => {
    let isDecided = false
    let isTold = false
    const trackRefusals = refusalsInARow()

    async function ask() {
      try {
        const info = await dataOf(
          inBank ? orderPayCheckConstructToPay({ paySn }) : orderPayPayInfo({ paySn, payFrom: 1, ...asked }),
        )
        trackRefusals()
        if (Number(info.dealState) === READY) decide({ state: 'ready', info })
        else if (Number(info.dealState) === FAILED) decide({ state: 'failed' })
      } catch (failure) {
        if (isPaidOrClosed(failure)) return decide({ state: 'over', msg: failure.message })
        if (trackRefusals(failure)) return decide({ state: 'refused', msg: (failure as Refusal).message })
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

/** Asks the buyer to confirm the amount due if it is not the amount that was shown. `shown` is in cents. */
export const confirmAmount = async ({ needPay }: PayInfo, shown: number) =>
  toCents(needPay ?? toYuan(shown)) === shown ||
  modal({ title: '提示', content: `应付金额已变为¥${twoDecimals(needPay)}，是否继续支付？` })
