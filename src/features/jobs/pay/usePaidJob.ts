import { computed } from 'vue'
import { jobDetail } from '@/api/workcore/wc'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { isPaid } from '../shared/texts'

const ASK_AGAIN_MS = 5000

/** Loads a job until it is paid, since a payment may arrive late. `job` is undefined until then. */
export function usePaidJob(jobId: string) {
  const page = usePage()
  const load = useLoad(() => dataOf(jobDetail({ jobId })), {
    immediate: !!jobId,
    onShow: !!jobId,
    report: sayNothing,
  })
  const job = computed(() => (isPaid(load.data?.job) ? load.data?.job : undefined))
  // Never reload while a load is running: that would discard its response, and slow connections would never get one.
  const isDue = () => load.data && !load.loading && !job.value && page.isTop && !document.hidden
  page.interval(() => isDue() && load.reload(), ASK_AGAIN_MS)
  return { load, job }
}
