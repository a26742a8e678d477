import { computed, ref } from 'vue'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing, type Answer } from '@/utils/request'

/**
 * The marked tab of a bar and the data that belongs to it. The mark moves at once; the data is handed over when it
 * has come, unless another tab was marked since. A tab for which `load` answers null has none.
 */
export function useMarkedTab<Data>(
  load: (index: number) => Promise<Answer<Data>> | null,
  handOver: (data: Data | null, index: number) => void,
) {
  const currIndex = ref(0)
  let asked: Promise<Answer<Data>>
  const data = useLoad(() => dataOf(asked), {
    immediate: false,
    report: sayNothing,
    onLoad: (found) => handOver(found, currIndex.value),
  })

  function mark(index: number) {
    data.cancel()
    currIndex.value = index
  }

  async function choose(index: number) {
    mark(index)
    const coming = load(index)
    if (!coming) return handOver(null, index)
    asked = coming
    await data.reload()
  }

  return { currIndex, waiting: computed(() => data.loading), mark, choose }
}
