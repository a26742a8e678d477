import { useTemplateRef, type Ref } from 'vue'
import { useBackCloses, useFocus } from '@/platform/ui'
import { useWanted } from './wanted'

/** Lets "back" close Vant's popup with `ref="popup"`, and moves the focus into it. Returns whether to render it. */
export function usePopup(isOpen: () => boolean, close: () => void) {
  const popup = useTemplateRef<{ popupRef: Ref<HTMLElement> }>('popup')
  useBackCloses(isOpen, close)
  useFocus(isOpen, () => popup.value?.popupRef.value)
  return useWanted(isOpen)
}
