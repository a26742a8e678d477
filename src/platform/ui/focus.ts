import { onScopeDispose, watch } from 'vue'

/** Removes the focus from a field. Some fields check their input only then, and a tap on a button may not remove it. */
export const leaveField = () => (document.activeElement as HTMLElement | null)?.blur()

/** Moves the focus into a box when it opens, for screen readers and keyboards, and back when it closes. */
export function useFocus(isOpen: () => boolean, box: () => HTMLElement | null | undefined) {
  let from: Element | null = null
  let to: HTMLElement | null | undefined

  function back() {
    const now = document.activeElement
    const isStillThere = now === document.body || to?.contains(now)
    // Don't focus a field again: it would open the keyboard.
    if (isStillThere && from instanceof HTMLElement && !from.matches('input, textarea'))
      from.focus({ preventScroll: true })
    from = null
  }

  watch(
    // A box that is open from the start exists only after the first rendering.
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
