import { onScopeDispose, shallowRef } from 'vue'
import { timeParts } from '@/utils/countdown'

const SECOND = 1000

/**
 * The countdown of an activity block: set once, when the block appears, whatever record its page hands over
 * later. `parts` are empty until the first tick; `onEnd` runs once, a second after the last one was shown.
 */
export function useActivityCountdown(seconds: number, onEnd: () => void) {
  const parts = shallowRef<ReturnType<typeof timeParts>>()
  const start = Date.now()
  let left = seconds
  const timer = setInterval(() => {
    if (left <= 0) {
      clearInterval(timer)
      onEnd()
      return
    }
    // Whole seconds by the clock: a phone that slept has missed ticks.
    left = seconds - Math.round((Date.now() - start) / SECOND)
    parts.value = timeParts(left)
  }, SECOND)
  onScopeDispose(() => clearInterval(timer))
  return parts
}

/** Seconds until a moment, with their fraction. */
export const secondsUntil = (moment: number) => (moment - Date.now()) / SECOND
