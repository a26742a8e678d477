import { onScopeDispose, ref } from 'vue'

/** Whether the keyboard is up, as the window's height tells; a field sets it too, for windows that do not shrink. */
export function useKeyboard() {
  const isUp = ref(false)
  const fullHeight = innerHeight
  // A browser's own bars also take height; a keyboard comes only with a field.
  const measure = () => (isUp.value = innerHeight < fullHeight && document.activeElement instanceof HTMLInputElement)
  addEventListener('resize', measure)
  onScopeDispose(() => removeEventListener('resize', measure))
  return isUp
}
