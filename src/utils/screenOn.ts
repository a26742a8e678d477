import { onScopeDispose } from 'vue'
import { usePage } from '@/platform/page'
import { keepScreenOn } from '@/platform/screen'

/**
 * Keeps the screen on, because an upload breaks off when it turns dark: from `keepOn(true)` to `keepOn(false)` or the
 * end of the page. iPhones need it right after the tap, before a picker opens. On other phones call it after the
 * choice, as they may not report a cancelled picker.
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
