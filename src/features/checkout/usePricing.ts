import { orderOperateBalanceConfirm, orderOperateConfirm, type ConfirmRecord } from '@/api/business/front/orderOperate'
import type { Page } from '@/platform/page'
import { dataOf, isRefusal, reportFailure } from '@/utils/request'
import { takenBy } from './choices'
import { delivery, isBalance, isFetched, type Choices, type Order } from './order'
import { confirmFields } from './requests'

/** An answer that comes at once needs no indicator. */
const PATIENCE_MS = 300

const codesOf = ({ platformCouponCode, storeCouponCode }: Choices) =>
  [platformCouponCode, ...Object.values(storeCouponCode)].filter(Boolean)

/**
 * Has the backend price every choice. Several requests may be under way: an answer older than the accepted one is
 * dropped, and a choice that could not be priced is put back. Once nothing is under way, the choices are those of the
 * accepted answer.
 */
export function usePricing(order: Order, page: Page) {
  let last = 0
  let applied = 0
  let accepted = order.choices
  const asked = new Map<number, Choices>()
  let underWay: Promise<boolean>[] = []
  let refused = false

  /** What was priced for a pick-up may lack the freight. */
  let lacksFreight = false

  function send(source: 1 | 2, asked = order) {
    lacksFreight ||= isFetched(asked)
    return dataOf((isBalance(order) ? orderOperateBalanceConfirm : orderOperateConfirm)(confirmFields(asked, source)))
  }

  /**
   * Coupons that a reload has brought back are asked for once their shops are known, before any price is shown. One that
   * is gone must not keep the order from having any.
   */
  async function askFirst(): Promise<ConfirmRecord> {
    const { choices } = order
    const first = await send(1, { ...order, choices: { ...choices, platformCouponCode: '' } })
    const taken = codesOf(takenBy(choices, first))
    if (codesOf(choices).every((code) => taken.includes(code))) return first
    // What is bought, and what the seller wants to know of it, only the first answer must say.
    const { isVirtualGoods, reserveNameList, orderReserveList } = first
    try {
      const second = await send(2, { ...order, choices, allData: first })
      return { ...first, ...second, isVirtualGoods, reserveNameList, orderReserveList }
    } catch (failure) {
      if (!isRefusal(failure)) throw failure
      reportFailure(failure)
      return first
    }
  }

  function take(choices: Choices, record: ConfirmRecord) {
    order.allData = record
    order.pricedAt = Date.now()
    accepted = takenBy(choices, record)
  }

  /** Takes the first answer, and the choices that come with it. */
  function begin(record: ConfirmRecord, choices: Partial<Choices>) {
    take({ ...order.choices, ...choices }, record)
    order.choices = accepted
  }

  async function ask(turn: number) {
    const [answer] = await Promise.allSettled([page.wait(send(2), { mask: false, after: PATIENCE_MS })])
    const choices = asked.get(turn)!
    asked.delete(turn)
    if (page.closed || turn < applied) return true
    const isPriced = answer.status === 'fulfilled'
    refused = !isPriced && isRefusal(answer.reason)
    if (isPriced) {
      applied = turn
      take(choices, answer.value)
    }
    // A later choice includes this one: its answer decides.
    if ([...asked.keys()].some((other) => other > turn)) return isPriced
    order.choices = accepted
    if (!isPriced) reportFailure(answer.reason)
    return isPriced
  }

  /** Takes a choice and has it priced; answers whether it stands. */
  function price(change: Partial<Choices> = {}): Promise<boolean> {
    order.choices = { ...order.choices, ...change }
    asked.set(++last, order.choices)
    const done = ask(last)
    underWay.push(done)
    void done.then(() => (underWay = underWay.filter((one) => one !== done)))
    return done
  }

  /** Takes a choice that changes no price: it stands whatever becomes of the requests under way. */
  function note(change: Partial<Choices>) {
    order.choices = { ...order.choices, ...change }
    accepted = { ...accepted, ...change }
    for (const [turn, choices] of asked) asked.set(turn, { ...choices, ...change })
  }

  /** Takes a way of delivery, which is only priced where the freight may be missing; answers whether it stands. */
  async function deliver(userDeliveryType: string) {
    if (lacksFreight && isFetched(order) && userDeliveryType === delivery.SENT) return price({ userDeliveryType })
    note({ userDeliveryType })
    return true
  }

  /** Waits for the prices under way; answers whether the last choice stands. */
  const settled = async () => (await Promise.all(underWay)).at(-1) ?? true

  return { askFirst, begin, price, note, deliver, settled, isRefused: () => refused }
}
