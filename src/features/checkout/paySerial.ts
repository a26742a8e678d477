import { orderPayCheckConstructToPay, orderPayPayInfo, type PayInfo } from '@/api/business/front/orderPay'
import type { Page } from '@/platform/page'
import { toast } from '@/platform/ui'
import { isOk } from '@/utils/request'

const ASK_MS = 500
const READY = 3
const FAILED = 2
const OVER = 267

export type Outcome = { state: 'ready'; info: PayInfo } | { state: 'failed' } | { state: 'over'; msg: string }

/**
 * Follows a submitted order until it can be paid, has failed or is over; the first such answer counts. The order exists
 * meanwhile, so no other answer and no lost connection ends the wait. A hidden page rests.
 */
export function followPaySerial(page: Page, paySn: string, { orderSn = '', inBank = false }): Promise<Outcome> {
  return new Promise((resolve) => {
    let isDecided = false
    let isTold = false

    async function ask() {
      const answer = await (
        inBank ? orderPayCheckConstructToPay({ paySn }) : orderPayPayInfo({ paySn, payFrom: 1, orderSn })
      ).catch(() => undefined)
      if (!answer || isDecided) return
      const { data, msg = '' } = answer
      if (isOk(answer)) {
        if (Number(data.dealState) === READY) decide({ state: 'ready', info: data })
        else if (Number(data.dealState) === FAILED) decide({ state: 'failed' })
      } else if ((answer.state ?? answer.code) === OVER) decide({ state: 'over', msg })
      else if (!isTold) {
        isTold = true
        toast(msg)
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
