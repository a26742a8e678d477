import { computed } from 'vue'
import { jobDetail } from '@/api/workcore/wc'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { isPaid } from '../shared/texts'

const ASK_AGAIN_MS = 5000

/** The job once the backend says that it is paid. Until then it is asked again: a payment may arrive late. */
export function usePaidJob(jobId: string) {
  const page = usePage()
  const load = useLoad(() => dataOf(jobDetail({ jobId })), {
    immediate: !!jobId,
    onShow: !!jobId,
    report: sayNothing,
  })
  const job = computed(() => (isPaid(load.data?.job) ? load.data?.job : undefined))
  // A reload voids the one before it, so a slow line would never get through.
  const isDue = () => load.data && !load.loading && !job.value && page.isTop && !document.hidden
  page.interval(() => isDue() && load.reload(), ASK_AGAIN_MS)
  return { load, job }
}
