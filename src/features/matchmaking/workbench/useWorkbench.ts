/*
 * Loads the workbench, hides guides that the member has closed, and opens the short paths of the
 * backend. Closing writes one record to both a ref and storage: the ref empties `guides` at once,
 * and storage restores the record on the next visit.
 */
import { computed, shallowRef } from 'vue'
import { workbench } from '@/api/zozorazor/ly'
import type { Workbench } from '@/api/zozorazor/records'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import { failsWith, OFFLINE, openGiven, WORKBENCH } from '../shared/client'
import { stored } from '../shared/stored'
import { guidesOf, resolvePath, signatureOf } from './rules'

export function openShortPath(path?: string) {
  if (!path) return
  const target = resolvePath(path)
  // An unknown path gets a message, while the path of the workbench itself is ignored silently.
  if (!target) toast('功能建设中')
  else if (target.route !== WORKBENCH) openGiven(target.address)
}

export function useWorkbench() {
  const closed = shallowRef(stored.guideClosed.get())
  const load = useLoad((): Promise<Workbench> => dataOf(workbench(), {}), {
    onShow: true,
    report: failsWith('工作台加载失败', OFFLINE),
  })
  usePage().on('pullDown', () => load.reload())

  const bench = computed(() => load.data ?? {})
  const guides = computed(() => guidesOf(bench.value, closed.value))

  function closeGuides() {
    // The signature is taken while the guides still show, because `guides` is empty as soon as
    // `closed` holds the new record.
    closed.value = { at: Date.now(), signature: signatureOf(guides.value) }
    stored.guideClosed.set(closed.value)
  }

  return { load, bench, guides, closeGuides }
}
