import { orderOperateBalanceConfirm, orderOperateConfirm, type ConfirmRecord } from '@/api/business/front/orderOperate'
import type { Page } from '@/platform/page'
import { dataOf, isRefusal, reportFailure } from '@/utils/request'
import { takenBy } from './choices'
import { delivery, isBalance, isPickup, type Choices, type Order } from './order'
import { confirmFields } from './requests'

/** The wait indicator appears only after this time. */
const PATIENCE_MS = 300

const codesOf = ({ platformCouponCode, storeCouponCode }: Choices) =>
  [platformCouponCode, ...Object.values(storeCouponCode)].filter(Boolean)

/**
 * Loads a price for every choice. Several requests can run at once: a response older than the accepted one is ignored,
 * and a choice that could not be priced is undone. When no request is running, the choices are those of the accepted
 * response.
 */
export function usePricing(order: Order, page: Page) {
  let last = 0
  let applied = 0
  let accepted = order.choices
  const asked = new Map<number, Choices>()
  let underWay: Promise<boolean>[] = []
  let refused = false

  /** Whether the prices may lack the freight, because they were requested for a pick-up. */
  let lacksFreight = false

  function send(source: 1 | 2, asked = order) {
    lacksFreight ||= isPickup(asked)
    return dataOf((isBalance(order) ? orderOperateBalanceConfirm : orderOperateConfirm)(confirmFields(asked, source)))
  }

  /**
   * Loads the first price. Coupons from before a reload need a second request, because their shops are known only after
   * the first one. If the backend refuses these coupons, the first response counts.
   */
  async function loadFirstPrice(): Promise<ConfirmRecord> {
    const { choices } = order
    const first = await send(1, { ...order, choices: { ...choices, platformCouponCode: '' } })
    const taken = codesOf(takenBy(choices, first))
    if (codesOf(choices).every((code) => taken.includes(code))) return first
    // The second response need not contain these fields.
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

  /** Applies the first price response and the choices that come with it. */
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
    // A later request contains this choice, too, so its response decides.
    if ([...asked.keys()].some((other) => other > turn)) return isPriced
    order.choices = accepted
    if (!isPriced) reportFailure(answer.reason)
    return isPriced
  }

  /** Applies a choice and loads its price. Returns whether the choice was accepted. */
  function price(change: Partial<Choices> = {}): Promise<boolean> {
    order.choices = { ...order.choices, ...change }
    asked.set(++last, order.choices)
    const done = ask(last)
    underWay.push(done)
    void done.then(() => (underWay = underWay.filter((one) => one !== done)))
    return done
  }

  /** Applies a choice that changes no price. It stays even if running requests fail. */
  function note(change: Partial<Choices>) {
    order.choices = { ...order.choices, ...change }
    accepted = { ...accepted, ...change }
    for (const [turn, choices] of asked) asked.set(turn, { ...choices, ...change })
  }

  /** Applies a delivery type. Loads a price only if the freight may be missing. Returns whether it was accepted. */
  async function deliver(userDeliveryType: string) {
    if (lacksFreight && isPickup(order) && userDeliveryType === delivery.SENT) return price({ userDeliveryType })
    note({ userDeliveryType })
    return true
  }

  /** Waits for running price requests. Returns whether the last choice was accepted. */
  const settled = async () => (await Promise.all(underWay)).at(-1) ?? true

  return { loadFirstPrice, begin, price, note, deliver, settled, isRefused: () => refused }
}
