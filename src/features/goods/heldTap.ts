import { shallowRef, watch, type Ref } from 'vue'
import { usePage } from '@/platform/page'

interface Sheet {
  show: Ref<boolean>
  /** What the tap is for: it changes with another choice, and when one is refused or lost. */
  choice: (() => unknown)[]
  /** What is about to be bought, or its price, is being read. */
  settling: () => boolean
}

/**
 * A button of the specification sheet may be tapped before the choice has been answered: the tap goes on with the
 * answer. Another choice, a refused one, a closed sheet and another page drop it.
 */
export function useHeldTap<Button>({ show, choice, settling }: Sheet, goOn: (button: Button) => void) {
  const held = shallowRef<Button>()
  const drop = () => void (held.value = undefined)
  watch([...choice, show], drop)
  const page = usePage()
  // Another app in front is no change of mind.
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
