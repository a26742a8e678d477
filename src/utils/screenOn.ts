import { onScopeDispose } from 'vue'
import { usePage } from '@/platform/page'
import { keepScreenOn } from '@/platform/screen'

/**
 * Returns `keepOn(on)`, which keeps the screen on: an upload stops when the screen turns off. On iPhones call it right
 * after a tap, before the picker opens. Elsewhere call it after the choice: a cancelled picker may not be reported.
 */
export function useScreenOn() {
  const page = usePage()
  let releases: (() => void)[] = []

  function keepOn(on: boolean) {
    if (on) return void releases.push(keepScreenOn())
    releases.forEach((release) => release())
    releases = []
  }

  // The system lets the screen turn dark again while the app is hidden.
  page.on('show', () => void (releases.length && keepOn(true)))
  onScopeDispose(() => keepOn(false))
  return keepOn
}
