import { shallowRef, watch, type Ref } from 'vue'
import type { Spec } from '@/api/goods/front/goods'
import { chosenIds } from './product'

interface Sheet {
  show: Ref<boolean>
  specs: () => Spec[]
  /** What is about to be bought, or its price, is being read. */
  settling: () => boolean
}

/**
 * A button of the specification sheet may be tapped before the choice has been answered: the tap goes on with the
 * answer. Another choice, a refused one and a closed sheet drop it.
 */
export function useHeldTap<Button>({ show, specs, settling }: Sheet, goOn: (button: Button) => void) {
  const held = shallowRef<Button>()
  watch([() => chosenIds(specs()), show], () => (held.value = undefined))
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
