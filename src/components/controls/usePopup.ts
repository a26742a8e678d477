import { useTemplateRef, type Ref } from 'vue'
import { useBackCloses, useFocus } from '@/platform/ui'
import { useWanted } from './wanted'

/** The kit's popup with `ref="popup"` closes by "back" and has the focus while it is open. Answers whether to draw it. */
export function usePopup(isOpen: () => boolean, close: () => void) {
  const popup = useTemplateRef<{ popupRef: Ref<HTMLElement> }>('popup')
  useBackCloses(isOpen, close)
  useFocus(isOpen, () => popup.value?.popupRef.value)
  return useWanted(isOpen)
}
