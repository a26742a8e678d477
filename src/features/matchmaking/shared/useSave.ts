import { reactive, ref } from 'vue'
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
      await send()
      success.value = true
      await new Promise<void>((end) => page.later(SHOWN_MS, end))
      success.value = false
      next()
    },
    { report },
  )
  return { save: () => submit(), status: reactive({ visible: submit.busy, success }) }
}
