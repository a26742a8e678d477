import { computed, nextTick, shallowReactive, shallowRef } from 'vue'
import type { CartLine, CartRecord } from '@/api/business/front/cart'
import { isFilling } from '@/features/login/guestCart'
import { toast } from '@/platform/ui'
import { memberNote } from '@/utils/memberNotes'
import {
  dataOf,
  isOutcomeUnknown,
  reportFailure,
  reportRefusal,
  sayNothing,
  type Answer,
  type Report,
} from '@/utils/request'
import {
  emptyCart,
  idOf,
  isLacking,
  isSelected,
  linesOf,
  selectedLines,
  takeOver,
  withChoices,
  withMarks,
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
  const shown = computed(() => withChoices(accepted.value, { ticks, counts }))
  let waiting: Promise<void> | undefined
  /** Rises with every load and change, so that answers which they have overtaken are dropped. */
  let newest = 0
  /** Only a load can tell what the order is: a change went out and no answer came, say. */
  let unsure = false
  /** A number box that goes back to a count above its limit asks for the limit again, without end. */
  let goingBack = false

  /** The ticks that the last record had wrong. A backend that refuses to mend them is not asked without end. */
  let wrongTicks = new Map<string, number>()
  /** What was ticked while fewer were left than wanted, with the wanted count; a reload may come in between. */
  const cutShort = memberNote<Record<string, number | undefined>>('cart_cut_short')
  function noteCut(id: string, wanted?: number) {
    const noted = cutShort.get()
    if (noted?.[id] !== wanted) cutShort.set({ ...noted, [id]: wanted })
  }

  function accept(record: CartRecord) {
    newest++
    unsure = false
    loaded.value = true
    accepted.value = takeOver(accepted.value, withMarks(record))
    mendTicks(linesOf(record))
  }

  /**
   * Nobody can untick what was ticked before it sold out, and it would be ordered. Where some are left, it comes back
   * with its lower count.
   */
  function mendTicks(lines: CartLine[]) {
    const before = wrongTicks
    const noted = cutShort.get() ?? {}
    wrongTicks = new Map()
    for (const line of lines) {
      const id = idOf(line)
      const count = Number(line.buyNum)
      if (isLacking(line)) {
        if (!isSelected(line)) continue
        wrongTicks.set(id, 0)
        // Not while the buyer's own unticking is on its way, or the guest's.
        if (Number(line.productStock) && ticks.get(id) !== 0 && !isFilling()) noteCut(id, count)
      } else if (count < (noted[id] ?? 0)) wrongTicks.set(id, 1)
      else if (noted[id]) noteCut(id)
    }
    const found = [...wrongTicks.keys()].filter((id) => before.get(id) !== wrongTicks.get(id))
    const [soldOut, cut] = [0, 1].map((checked) => found.filter((id) => wrongTicks.get(id) === checked))
    if (soldOut.length) void select(soldOut, 0)
    if (!cut.length) return
    toast('库存不足，数量已减少')
    // Where the backend refuses, that is told once; what got lost is tried with the next look at the cart.
    void select(cut, 1).then(() => unsure || cut.forEach((id) => noteCut(id)))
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
  const change = (
    send: () => Promise<CartAnswer> | undefined,
    ended: (made: boolean) => void = nothing,
    report: Report = reportFailure,
  ) =>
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
        report(failure)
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
    // Nobody has asked to untick what has sold out.
    const report: Report = (failure) =>
      (sent.every((id) => wrongTicks.get(id) === 0) ? sayNothing : reportFailure)(failure)
    await change(send, ended, report)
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
      // What was lacking may be back in the order.
      unsure ||= made && linesOf(accepted.value).some((line) => idOf(line) === id && isLacking(line))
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
  }

  const order = () =>
    selectedLines(shown.value)
      .map((line) => `${idOf(line)}x${line.buyNum}`)
      .join()

  return {
    shown,
    loaded,
    /** Tries once more to mend what could not be. */
    load() {
      wrongTicks.clear()
      return load()
    },
    select(ids: string[], checked: number) {
      // What the buyer has unticked himself does not come back.
      for (const id of ids) noteCut(id)
      return select(ids, checked)
    },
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
      const wasSure = !unsure
      flush()
      await turns.idle()
      // Of a change that has failed since, the buyer has heard.
      if (unsure) await load().catch(wasSure ? reportRefusal : reportFailure)
      const inStep = !unsure && !ticks.size && !counts.size
      return inStep && order() === seen ? seen : undefined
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
