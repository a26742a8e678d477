import { computed, reactive, ref } from 'vue'
import { router, usePage } from '@/platform/page'
import type { Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { WORKBENCH } from './client'

const SHOWN_MS = 800

export const toWorkbench = () => void router.relaunch(WORKBENCH)

/** A save whose success is shown for a moment before `next` runs: `<SaveStatus v-bind="status" />`. */
export function useSave(send: () => Promise<unknown>, { report, next }: { report: Report; next: () => void }) {
  const page = usePage()
  const success = ref(false)
  const submit = useSubmit(
    async () => {
      if (success.value) return
      await send()
      success.value = true
      page.later(SHOWN_MS, () => {
        next()
        success.value = false
      })
    },
    { report },
  )
  return {
    save: () => submit(),
    status: reactive({ visible: computed(() => submit.busy.value || success.value), success }),
  }
}
