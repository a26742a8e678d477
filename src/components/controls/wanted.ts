import { ref, watch } from 'vue'

/** Whether it was ever open: pages have up to a dozen popups, and most of them are never drawn. */
export function useWanted(isOpen: () => boolean) {
  const wanted = ref(isOpen())
  watch(isOpen, () => (wanted.value = true))
  return wanted
}
