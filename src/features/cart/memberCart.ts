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
  /** Changes are answered with lines of other carts, too; the cart is loaded after each. */
  mixed?: boolean
}

const nothing = () => {}

/**
 * One cart of the signed-in member. It shows each choice at once, sends the choices one after another, and is what the
 * backend says as soon as that has answered.
 */
export function memberCart(calls: CartCalls, turns: Turns) {
  /** The cart without the choices that the backend has not accepted yet. */
  const accepted = shallowRef(emptyCart)
  const loaded = shallowRef(false)
  const ticks = shallowReactive(new Map<string, number>())
  const counts = shallowReactive(new Map<string, number>())
  const timers = new Map<string, ReturnType<typeof setTimeout>>()
  const shown = computed(() => withLackingUnticked(withChoices(accepted.value, { ticks, counts })))
  let waiting: Promise<void> | undefined
  /** Rises with every load and change, so that answers which they have overtaken are dropped. */
  let newest = 0
  /** Only a load can tell what the order is: a change went out and no answer came, say. */
  let unsure = false
  /** A number box that goes back to a count above its limit asks for the limit again, without end. */
  let goingBack = false

  /**
   * What is ticked though fewer are left, with the wanted count. It shows as unticked; the backend keeps the tick, so
   * that the goods are in the order as soon as the count is lowered to what is left.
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
    // Where none is left, it would be in the order again one day, unasked.
    if (soldOut.length) void select(soldOut.map(idOf), 0)
  }

  async function fetchCart() {
    await turns.idle()
    waiting = undefined
    const own = ++newest
    const record = await calls.load()
    if (own === newest) accept(record)
  }
  /** Changes go first, so that the answer holds them. */
  const load = () => (waiting ??= fetchCart())

  function reload() {
    newest++
    load().catch(reportRefusal)
  }

  /**
   * Makes a change in its turn and answers whether it was made. `ended` hears that together with the new record, so
   * that nothing in between is ever shown. An answer without a record is followed by a load; so is a failure, which
   * is told to the buyer.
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

  /** Forgets choices that have been dealt with, unless the buyer has chosen anew since. */
  function done(choices: Map<string, number>, ids: string[], value: number) {
    for (const id of ids) if (choices.get(id) === value) choices.delete(id)
  }

  async function select(ids: string[], checked: number) {
    for (const id of ids) ticks.set(id, checked)
    // What was ticked while an earlier change was under way goes out together.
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
      // `lacking` is outdated now. The cart must load before `settle` unticks the lines in it.
      unsure ||= made && lacking.has(id)
      done(counts, [id], number)
      goingBack = !made
      void nextTick(() => (goingBack = false))
    }
    await change(send, ended)
  }

  /** Sends the counts that wait for the buyer to stop changing them. */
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

    /** Brings the backend up to date; answers the order that it holds then, if that is what the buyer has seen. */
    async settle() {
      const seen = order()
      const isHeld = () => !unsure && !ticks.size && !counts.size && order() === seen
      flush()
      await turns.idle()
      if (unsure) await load().catch(reportFailure)
      // Nobody can untick that himself, and it would be ordered.
      if (lacking.size && isHeld()) await select([...lacking.keys()], 0)
      return isHeld() ? seen : undefined
    },

    /** For a member who has left. */
    close() {
      timers.forEach(clearTimeout)
      ticks.clear()
      counts.clear()
      newest++
    },
  }
}

export type MemberCart = ReturnType<typeof memberCart>
