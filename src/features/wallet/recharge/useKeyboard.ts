import { onScopeDispose, ref } from 'vue'

/** Whether the keyboard is up, as the free height tells; a field sets it too, for windows that do not shrink. */
export function useKeyboard() {
  const isUp = ref(false)
  // Most phones lay the keyboard over the page: only the visible part shrinks, as it does when one zooms in.
  const view = window.visualViewport
  const height = () => (view ? Math.round(view.height * view.scale) : innerHeight)
  const fullHeight = height()
  // A browser's own bars also take height; a keyboard comes only with a field.
  const measure = () => (isUp.value = height() < fullHeight && document.activeElement instanceof HTMLInputElement)
  const sized = view ?? window
  sized.addEventListener('resize', measure)
  onScopeDispose(() => sized.removeEventListener('resize', measure))
  return isUp
}
