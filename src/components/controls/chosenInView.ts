import { onMounted, watch, type ShallowRef } from 'vue'

/** Scrolls a row so that its chosen item is visible. If `scrolls` returns false, the row is not measured. */
export function useChosenInView(
  row: Readonly<ShallowRef<HTMLElement | null>>,
  selector: string,
  chosen: () => unknown,
  scrolls: () => boolean | undefined,
) {
  function show(behavior: ScrollBehavior) {
    const one = scrolls() && row.value?.querySelector<HTMLElement>(selector)
    if (!one || (behavior === 'auto' && !one.previousElementSibling)) return
    row.value!.scrollTo({ left: one.offsetLeft - (row.value!.clientWidth - one.offsetWidth) / 2, behavior })
  }
  onMounted(() => show('auto'))
  watch(chosen, () => show('smooth'), { flush: 'post' })
}
