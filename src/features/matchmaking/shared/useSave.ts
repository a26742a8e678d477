/*
 * Runs a save and exposes its progress and success for display. After a success it either leaves
 * through the function that `send` returned or, without one, hides the success after 800 ms so
 * that the form can be saved again.
 */
import { computed, reactive, ref } from 'vue'
import { router, usePage } from '@/platform/page'
import type { Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { WORKBENCH } from './client'

const SHOWN_MS = 800

export const toWorkbench = () => void router.relaunch(WORKBENCH)

/** A submit that shows its success briefly (`<SaveStatus v-bind="status" />`), then runs what `send` returned. */
export function useSave(send: () => Promise<(() => unknown) | void>, report: Report) {
  const page = usePage()
  const success = ref(false)
  const submit = useSubmit(
    async () => {
      // The success can still be showing when the submit is no longer busy, so this keeps a tap in
      // that time from saving twice.
      if (success.value) return
      const goOn = await send()
      success.value = true
      // `success` stays true on this path, so the form cannot be saved again while the page is
      // being left.
      if (goOn) return page.leave(goOn, SHOWN_MS)
      page.timeout(() => (success.value = false), SHOWN_MS)
    },
    { report },
  )
  return {
    save: () => submit(),
    status: reactive({ visible: computed(() => submit.busy.value || success.value), success }),
  }
}
