import { computed, nextTick, shallowReactive, shallowRef } from 'vue'
import type { CartRecord } from '@/api/business/front/cart'
import { toast } from '@/platform/ui'
import { dataOf, isOutcomeUnknown, reportFailure, reportRefusal, type Answer } from '@/utils/request'
import {
  emptyCart,
  idOf,
  isLacking,
  selectedLines,
  takeOver,
  withChoices,
  withMarks,
  withLackingUnticked,
  withoutLines,
} from './rules'
import type { Turns } from './turns'

const COUNT_MS = 450

type CartAnswer = Answer<CartRecord | null>

export interface CartCalls {
  load: () => Promise<CartRecord>
  select: (ids: string[], checked: number) => Promise<CartAnswer>
  count: (id: string, number: number) => Promise<CartAnswer>
  /** Whether responses to changes also contain lines of other shops. The cart then reloads after each change. */
  mixed?: boolean
}

const nothing = () => {}

/**
 * Creates one cart of the signed-in member. `shown` contains the buyer's changes at once. They are sent one by one, and
 * the cart in the backend's response then replaces them.
 */
export function memberCart(calls: CartCalls, turns: Turns) {
  /** The cart as the backend has it. Changes that it has not accepted yet are in `ticks` and `counts`, by line id. */
  const accepted = shallowRef(emptyCart)
  const loaded = shallowRef(false)
  const ticks = shallowReactive(new Map<string, number>())
  const counts = shallowReactive(new Map<string, number>())
  const timers = new Map<string, ReturnType<typeof setTimeout>>()
  const shown = computed(() => withLackingUnticked(withChoices(accepted.value, { ticks, counts })))
  let waiting: Promise<void> | undefined
  /** Rises with every load and every accepted cart. If it has risen since a load began, the response is ignored. */
  let newest = 0
  /** Whether the cart must reload before an order, for instance because a change got no response. */
  let unsure = false
  /** Set while a failed quantity is reset. Number boxes are ignored then: they would submit it again, without end. */
  let goingBack = false

  /**
   * Ticked lines whose quantity exceeds the stock: their quantities by line id. They show as unticked, but the backend
   * keeps the tick. Once the quantity is lowered to the stock, they are part of the order again.
   */
  let lacking = new Map<string, number>()

  function accept(record: CartRecord) {
    newest++
    unsure = false
    loaded.value = true
    accepted.value = takeOver(accepted.value, withMarks(record))
    const ticked = selectedLines(record)
    const isCut = ticked.some((line) => !isLacking(line) && line.buyNum < (lacking.get(idOf(line)) ?? 0))
    if (isCut) toast('库存不足，数量已减少')
    const short = ticked.filter(isLacking)
    const soldOut = short.filter((line) => !Number(line.productStock) && !lacking.has(idOf(line)))
    lacking = new Map(short.map((line) => [idOf(line), Number(line.buyNum)]))
    // Untick sold-out lines in the backend, too. Otherwise they would be ordered as soon as there is new stock.
    if (soldOut.length) void select(soldOut.map(idOf), 0)
  }

  async function fetchCart() {
    await turns.idle()
    waiting = undefined
    const own = ++newest
    const record = await calls.load()
    if (own === newest) accept(record)
  }
  /** Loads the cart after all queued changes. Calls share a load that has not been sent yet. */
  const load = () => (waiting ??= fetchCart())

  function reload() {
    newest++
    load().catch(reportRefusal)
  }

  /**
   * Queues a change and returns whether the backend accepted it. `ended` runs just before the new cart is accepted, so
   * that no state in between is drawn. The cart reloads after a failure, and after a response without a cart. A failure
   * also shows a toast.
   */
  const change = (send: () => Promise<CartAnswer> | undefined, ended: (made: boolean) => void = nothing) =>
    turns.take(async () => {
      const call = send()
      if (!call) return false
      try {
        const record = await dataOf(call, null)
        ended(true)
        if (record && !calls.mixed) accept(record)
        else reload()
        return true
      } catch (failure) {
        ended(false)
        unsure ||= isOutcomeUnknown(failure)
        reportFailure(failure)
        reload()
        return false
      }
    })

  /** Removes choices whose request has ended, except those that the buyer has changed again since. */
  function done(choices: Map<string, number>, ids: string[], value: number) {
    for (const id of ids) if (choices.get(id) === value) choices.delete(id)
  }

  async function select(ids: string[], checked: number) {
    for (const id of ids) ticks.set(id, checked)
    // One request sends all lines that the buyer has ticked, or unticked, while an earlier change was running.
    let sent: string[] = []
    let value = checked
    const send = () => {
      if (!ticks.size) return
      ;[value] = ticks.values()
      sent = [...ticks.keys()].filter((id) => ticks.get(id) === value)
      return calls.select(sent, value)
    }
    const ended = (made: boolean) => {
      if (made) accepted.value = withChoices(accepted.value, { ticks: new Map(sent.map((id) => [id, value])) })
      done(ticks, sent, value)
    }
    await change(send, ended)
  }

  async function sendCount(id: string) {
    clearTimeout(timers.get(id))
    timers.delete(id)
    let number = 0
    const send = () => {
      const wanted = counts.get(id)
      if (wanted === undefined || timers.has(id)) return
      number = wanted
      return calls.count(id, number)
    }
    const ended = (made: boolean) => {
      if (made) accepted.value = withChoices(accepted.value, { counts: new Map([[id, number]]) })
      // `lacking` is outdated now. The cart must reload before `settle` unticks these lines.
      unsure ||= made && lacking.has(id)
      done(counts, [id], number)
      goingBack = !made
      void nextTick(() => (goingBack = false))
    }
    await change(send, ended)
  }

  /** Sends changed quantities at once, instead of waiting for further taps. */
  const flush = () => [...timers.keys()].forEach((id) => void sendCount(id))

  function forget(id: string) {
    clearTimeout(timers.get(id))
    timers.delete(id)
    counts.delete(id)
    ticks.delete(id)
    lacking.delete(id)
  }

  const order = () =>
    selectedLines(shown.value)
      .map((line) => `${idOf(line)}x${line.buyNum}`)
      .join()

  return {
    shown,
    loaded,
    load,
    select,
    change,
    flush,

    count(id: string, number: number) {
      if (goingBack) return
      counts.set(id, number)
      clearTimeout(timers.get(id))
      timers.set(
        id,
        setTimeout(() => void sendCount(id), COUNT_MS),
      )
    },

    remove: (ids: string[], send: () => Promise<CartAnswer>) =>
      change(send, (made) => {
        if (!made) return
        ids.forEach(forget)
        accepted.value = withoutLines(accepted.value, ids)
      }),

    clearInvalid: (send: () => Promise<CartAnswer>) =>
      change(send, (made) => void (made && (accepted.value = { ...accepted.value, invalidList: [] }))),

    /** Sends all changes. Returns the order if the backend then has what the buyer saw at the tap, else undefined. */
    async settle() {
      const seen = order()
      const isHeld = () => !unsure && !ticks.size && !counts.size && order() === seen
      flush()
      await turns.idle()
      if (unsure) await load().catch(reportFailure)
      // These lines show as unticked, but the backend would order them.
      if (lacking.size && isHeld()) await select([...lacking.keys()], 0)
      return isHeld() ? seen : undefined
    },

    /** Drops the pending changes and ignores a running load, because the member has logged out. */
    close() {
      timers.forEach(clearTimeout)
      ticks.clear()
      counts.clear()
      newest++
    },
  }
}

export type MemberCart = ReturnType<typeof memberCart>
