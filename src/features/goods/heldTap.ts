import { shallowRef, watch, type Ref } from 'vue'
import { usePage } from '@/platform/page'

interface Sheet {
  show: Ref<boolean>
  /** Values that identify what the tap would buy. If one of them changes, the tap is dropped. */
  choice: (() => unknown)[]
  /** Whether the product or its price is still loading. */
  settling: () => boolean
}

/**
 * Holds a tap on a button of the specification sheet until the chosen product has loaded, then calls `goOn`. The tap
 * is dropped if the choice changes or fails, the sheet closes, or another page opens.
 */
export function useHeldTap<Button>({ show, choice, settling }: Sheet, goOn: (button: Button) => void) {
  const held = shallowRef<Button>()
  const drop = () => void (held.value = undefined)
  watch([...choice, show], drop)
  const page = usePage()
  // 'hide' also fires when another app comes in front. The tap is kept then.
  page.on('hide', () => page.isTop || drop())
  watch(
    () => held.value !== undefined && !settling(),
    (ready) => {
      if (!ready) return
      const button = held.value!
      held.value = undefined
      goOn(button)
    },
  )
  return held
}
