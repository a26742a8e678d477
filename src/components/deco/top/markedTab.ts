import { ref } from 'vue'
import { isOk, type Answer } from '@/utils/request'

/**
 * The marked tab of a bar and the data that belongs to it. The mark moves at once; the data is handed over when it
 * has come, unless another tab was marked since. A tab for which `load` answers null has none.
 */
export function useMarkedTab<Data>(
  load: (index: number) => Promise<Answer<Data>> | null,
  handOver: (data: Data | null, index: number) => void,
) {
  const currIndex = ref(0)
  const waiting = ref(false)
  let run = 0

  function mark(index: number) {
    run++
    waiting.value = false
    currIndex.value = index
  }

  async function choose(index: number) {
    mark(index)
    const own = run
    const asked = load(index)
    if (!asked) return handOver(null, index)
    waiting.value = true
    const answer = await asked.catch(() => undefined)
    if (own !== run) return
    waiting.value = false
    if (isOk(answer)) handOver(answer!.data, index)
  }

  return { currIndex, waiting, mark, choose }
}
