import { onScopeDispose, ref } from 'vue'

/** Whether the keyboard is open, judged by the visible height. The page also sets it, as some windows never shrink. */
export function useKeyboard() {
  const isUp = ref(false)
  // The keyboard mostly covers the page and shrinks only the visible part. So does zooming in, which changes `scale`.
  const view = window.visualViewport
  const height = () => (view ? Math.round(view.height * view.scale) : innerHeight)
  const fullHeight = height()
  // The browser's own bars also reduce the height. A keyboard is only open if a field has the focus.
  const measure = () => (isUp.value = height() < fullHeight && document.activeElement instanceof HTMLInputElement)
  const sized = view ?? window
  sized.addEventListener('resize', measure)
  onScopeDispose(() => sized.removeEventListener('resize', measure))
  return isUp
}
