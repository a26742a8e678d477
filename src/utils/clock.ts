import { computed, hasInjectionContext, inject, onScopeDispose, provide, ref, shallowRef, watch } from 'vue'
import type { InjectionKey, Ref } from 'vue'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from './countdown'

const SECOND = 1000

/** A time text of the backend, or milliseconds. */
export type Moment = string | number | null | undefined

const ticks = shallowRef(0)
let readers = 0
let timer: ReturnType<typeof setInterval> | undefined

const restingKey: InjectionKey<Ref<boolean>> = Symbol('resting')

/** For what may be far from the screen: while the answered value is true, the clocks inside stand still. */
export function restClocks() {
  const resting = ref(false)
  provide(restingKey, resting)
  return resting
}

/** One timer for all that is on screen. What calls the answered function runs again each second, so keep it small. */
export function useNow() {
  if (!readers++) timer = setInterval(() => ticks.value++, SECOND)
  onScopeDispose(() => --readers || clearInterval(timer))
  const resting = hasInjectionContext() ? inject(restingKey, undefined) : undefined
  return () => {
    if (!resting?.value) void ticks.value
    return serverNow()
  }
}

/** For an answer that gives seconds left: call it when the answer arrives. */
export const momentIn = (seconds: number | null | undefined) => serverNow() + (Number(seconds) || 0) * SECOND

/** Whole seconds until a moment, 0 for a past or unreadable one. `onEnd` hears only of one that passes meanwhile. */
export function useSecondsLeft(until: () => Moment, onEnd?: () => void) {
  const now = useNow()
  const end = computed(() => parseTime(until()))
  const left = computed(() => Math.max(0, Math.ceil((end.value - now()) / SECOND)) || 0)
  if (onEnd) {
    watch([end, () => left.value > 0], ([moment, running], [before, ran]) => {
      if (ran && !running && moment === before) onEnd()
    })
  }
  return left
}
