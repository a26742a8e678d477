import { orderOperateBalanceConfirm, orderOperateConfirm, type ConfirmRecord } from '@/api/business/front/orderOperate'
import type { Page } from '@/platform/page'
import { type Answer, isOk, reportFailure } from '@/utils/request'
import { takenBy } from './choices'
import { showLoading } from './indicator'
import { isBalance, type Choices, type Order } from './order'
import { confirmFields } from './requests'

/** An answer that comes at once needs no indicator. */
const PATIENCE_MS = 300

/**
 * Has the backend price every choice. Several requests may be under way: an answer older than the accepted one is
 * dropped, and a choice that could not be priced is put back. Once nothing is under way, the choices are those of the
 * accepted answer.
 */
export function usePricing(order: Order, page: Page, accept: (answer: ConfirmRecord) => Partial<Choices>) {
  let last = 0
  let applied = 0
  let accepted = order.choices
  const asked = new Map<number, Choices>()
  let underWay: Promise<boolean>[] = []

  async function send(source: 1 | 2): Promise<Answer<ConfirmRecord>> {
    let end = () => {}
    // Before the first price the page shows that it is loading.
    const stop = order.loadFlag ? page.timeout(() => (end = showLoading(page)), PATIENCE_MS) : end
    try {
      return await (isBalance(order) ? orderOperateBalanceConfirm : orderOperateConfirm)(confirmFields(order, source))
    } finally {
      stop()
      end()
    }
  }

  async function ask(turn: number, source: 1 | 2) {
    const answer = await send(source).catch((error: unknown) => error as Error)
    const choices = asked.get(turn)!
    asked.delete(turn)
    if (page.closed || turn < applied) return true
    const isPriced = !(answer instanceof Error) && isOk(answer)
    if (isPriced) {
      applied = turn
      order.allData = answer.data
      order.pricedAt = Date.now()
      accepted = { ...takenBy(choices, answer.data), ...accept(answer.data) }
    }
    // A later choice includes this one: its answer decides.
    if ([...asked.keys()].some((other) => other > turn)) return isPriced
    order.choices = accepted
    if (!isPriced) reportFailure(answer)
    return isPriced
  }

  /** Takes a choice and has it priced; answers whether it stands. */
  function price(change: Partial<Choices> = {}, source: 1 | 2 = 2): Promise<boolean> {
    order.choices = { ...order.choices, ...change }
    asked.set(++last, order.choices)
    const done = ask(last, source)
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

  /** Waits for the prices under way; answers whether the last choice stands. */
  const settled = async () => (await Promise.all(underWay)).at(-1) ?? true

  return { price, note, settled }
}
