import { computed, onScopeDispose, shallowRef } from 'vue'

const SECOND = 1000

export const twoDigits = (n: number) => String(n).padStart(2, '0')

/** Splits seconds into days, hours, minutes and seconds. The last three have two digits. */
export function timeParts(seconds: number) {
  const rest = Math.max(0, Math.floor(seconds))
  return {
    days: Math.floor(rest / 86400),
    hours: twoDigits(Math.floor((rest % 86400) / 3600)),
    minutes: twoDigits(Math.floor((rest % 3600) / 60)),
    seconds: twoDigits(rest % 60),
  }
}

/**
 * Counts down by the clock, so that the time is still right after the phone slept. `start(seconds)` starts or restarts
 * it; `onEnd` runs once at zero. It stops with the component.
 */
export function useCountdown(onEnd?: () => void) {
  const left = shallowRef(0)
  let end = 0
  let disposed = false
  let timer: ReturnType<typeof setTimeout> | undefined

  const stop = () => clearTimeout(timer)

  function tick() {
    left.value = Math.max(0, Math.round((end - Date.now()) / SECOND))
    if (left.value > 0) timer = setTimeout(tick, (end - Date.now()) % SECOND || SECOND)
    else onEnd?.()
  }

  function start(seconds: number) {
    stop()
    if (disposed) return
    end = Date.now() + seconds * SECOND
    left.value = Math.max(0, Math.round(seconds))
    if (left.value > 0) timer = setTimeout(tick, SECOND)
  }

  onScopeDispose(() => {
    disposed = true
    stop()
  })
  return { left, parts: computed(() => timeParts(left.value)), start, stop }
}

/** Reads "yyyy-MM-dd hh:mm:ss" as local time on every phone, which `new Date()` does not. NaN if it is invalid. */
export function parseTime(text: string | number | null | undefined): number {
  if (typeof text === 'number') return text
  const fields = /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[T ](\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?/.exec(text ?? '')
  if (!fields) return NaN
  const [year, month, day, hour = 0, minute = 0, second = 0] = fields.slice(1).map((field) => Number(field ?? 0))
  return new Date(year, month - 1, day, hour, minute, second).getTime()
}
