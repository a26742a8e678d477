import { computed, ref } from 'vue'
import { useLoad } from '@/utils/load'
import { dataOf, reportFailure, type Answer } from '@/utils/request'

/**
 * The selected tab of a bar and its data. `choose` selects a tab at once and loads its data. If that fails, the
 * former tab is selected again. `handOver` gets the data (null: the tab has none) if the tab is still selected.
 */
export function useMarkedTab<Data>(
  load: (index: number) => Promise<Answer<Data>> | null,
  handOver: (data: Data | null, index: number) => void,
) {
  const currIndex = ref(0)
  /** The tab whose content is on the page. */
  let shown = 0
  let asked: Promise<Answer<Data>>
  const data = useLoad(() => dataOf(asked), {
    immediate: false,
    renews: false,
    onLoad: (found) => handOver(found, (shown = currIndex.value)),
    report(failure) {
      currIndex.value = shown
      reportFailure(failure)
    },
  })

  function mark(index: number) {
    data.cancel()
    currIndex.value = shown = index
  }

  async function choose(index: number) {
    const coming = load(index)
    if (!coming) {
      mark(index)
      return handOver(null, index)
    }
    data.cancel()
    currIndex.value = index
    asked = coming
    await data.reload()
  }

  return { currIndex, waiting: computed(() => data.loading), mark, choose }
}
