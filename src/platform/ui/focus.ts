import { onScopeDispose, watch } from 'vue'

/** A field may take its entry only once it is left, and some phones keep the focus there when a button is tapped. */
export const leaveField = () => (document.activeElement as HTMLElement | null)?.blur()

/** Takes whoever listens or uses keys into the box that has opened, and back once it closes. */
export function useFocus(isOpen: () => boolean, box: () => HTMLElement | null | undefined) {
  let from: Element | null = null
  let to: HTMLElement | null | undefined

  function back() {
    const now = document.activeElement
    const isStillThere = now === document.body || to?.contains(now)
    // A field would bring the keyboard back.
    if (isStillThere && from instanceof HTMLElement && !from.matches('input, textarea'))
      from.focus({ preventScroll: true })
    from = null
  }

  watch(
    // One that is open from the start has no box before it is drawn.
    () => (isOpen() ? box() : undefined),
    (opened) => {
      if (!opened) return back()
      to = opened
      if (to.contains(document.activeElement)) return
      from ??= document.activeElement
      to.focus({ preventScroll: true })
    },
    { flush: 'post' },
  )
  onScopeDispose(back)
}
