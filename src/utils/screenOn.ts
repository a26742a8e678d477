import { onScopeDispose } from 'vue'
import { usePage } from '@/platform/page'
import { keepScreenOn } from '@/platform/screen'

/**
 * `keepOn(true)` until `keepOn(false)` or the page's end: in the dark an upload breaks off. An iPhone allows it only right
 * after a tap, so there a picker needs it before it opens; others may not tell that the picker was left.
 */
export function useScreenOn() {
  const page = usePage()
  let releases: (() => void)[] = []

  function keepOn(on: boolean) {
    if (on) return void releases.push(keepScreenOn())
    releases.forEach((release) => release())
    releases = []
  }

  // The system lets go while the app is hidden.
  page.on('show', () => void (releases.length && keepOn(true)))
  onScopeDispose(() => keepOn(false))
  return keepOn
}
