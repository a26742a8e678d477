import { computed, hasInjectionContext, inject, onScopeDispose, provide, ref, shallowRef, watch } from 'vue'
import type { InjectionKey, Ref } from 'vue'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from './countdown'

const SECOND = 1000

/** A time as the backend writes it, or in milliseconds. */
export type Moment = string | number | null | undefined

const ticks = shallowRef(0)
let readers = 0
let timer: ReturnType<typeof setInterval> | undefined

const restingKey: InjectionKey<Ref<boolean>> = Symbol('resting')

/** For components that may be off screen. While the returned ref is true, the clocks inside the component stop. */
export function restClocks() {
  const resting = ref(false)
  provide(restingKey, resting)
  return resting
}

/** Returns a function for the current time. Templates and computed values that call it run again each second. */
export function useNow() {
  if (!readers++) timer = setInterval(() => ticks.value++, SECOND)
  onScopeDispose(() => --readers || clearInterval(timer))
  const resting = hasInjectionContext() ? inject(restingKey, undefined) : undefined
  return () => {
    if (!resting?.value) void ticks.value
    return serverNow()
  }
}

/** Converts the remaining seconds in a response into a moment. Call it as soon as the response arrives. */
export const momentIn = (seconds: number | null | undefined) => serverNow() + (Number(seconds) || 0) * SECOND

/** Counts the whole seconds until a moment; 0 if it is past or invalid. `onEnd` runs if it passes while counting. */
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
