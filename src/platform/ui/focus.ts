import { nextTick, onScopeDispose, watch } from 'vue'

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
    isOpen,
    async (open) => {
      if (!open) return back()
      await nextTick()
      to = box()
      if (!to || to.contains(document.activeElement)) return
      from = document.activeElement
      to.focus({ preventScroll: true })
    },
    { immediate: true },
  )
  onScopeDispose(back)
}
