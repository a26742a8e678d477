import { ref, watch } from 'vue'

/** Whether a popup was ever open. Popups are not rendered before: pages have up to a dozen, and most stay closed. */
export function useWanted(isOpen: () => boolean) {
  const wanted = ref(isOpen())
  watch(isOpen, () => (wanted.value = true))
  return wanted
}
