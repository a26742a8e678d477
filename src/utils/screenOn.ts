import { onScopeDispose } from 'vue'
import { usePage } from '@/platform/page'
import { keepScreenOn } from '@/platform/screen'

/**
 * Returns `keepOn()`, which keeps the screen on for an upload. On iPhones it works only right after a tap, so call it
 * before a picker opens. On other phones call it after the choice: they may not report a cancelled picker.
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
