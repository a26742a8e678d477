import { computed, ref } from 'vue'
import { memberCloseFreePay, memberGetFreePayInfo, memberOpenFreePay } from '@/api/member/front/member'
import { freePayList } from '@/api/system/front/freePay'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isOutcomeUnknown, reportFailure, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

/** Handles password-free payment (小额免密). `record` has an `id` while it is on. */
export function useFreePay() {
  const page = usePage()
  const record = useLoad(async () => (await dataOf(memberGetFreePayInfo(), null)) ?? {})
  const limits = useLoad(() => rowsOf(freePayList()))
  const list = computed(() => limits.data ?? [])
  const listIndex = ref(0)
  const isReady = ref(false)

  /** Reloads the record after a lost response, because the page must not show "off" while the service may be on. */
  function report(failure: unknown) {
    reportFailure(failure)
    if (isOutcomeUnknown(failure)) void record.reload({ keep: false })
  }

  const onSubmit = useSubmit(
    async () => {
      if (!passes(!isReady.value && '请阅读并同意《小额免密服务协议》')) return
      const chosen = list.value[listIndex.value]
      toast((await page.wait(accepted(memberOpenFreePay({ freePayId: chosen.id })))).msg)
      record.data = chosen
    },
    { report },
  )

  const onClose = useSubmit(
    async () => {
      toast((await page.wait(accepted(memberCloseFreePay()))).msg)
      record.data = {}
    },
    { report },
  )

  return { record, list, listIndex, isReady, onSubmit, onClose }
}
