import { getCurrentScope, onScopeDispose, reactive, shallowRef } from 'vue'
import { pageOrNull } from '@/platform/page'
import { reportFailure, type Report } from './request'

/**
 * The `report` of a step on what the page shows: `useSubmit(hire, { report: thenReload(reportFailure, list.reload) })`.
 * It may have been taken although no answer said so, or by the other side.
 */
export const thenReload =
  (report: Report, reload: () => unknown): Report =>
  (failure) => {
    report(failure)
    void reload()
  }

interface Options<Data> {
  /** Load at once; else the first `reload()` does. */
  immediate?: boolean
  /** Load anew whenever the page comes to the front again. */
  onShow?: boolean
  /** Runs with each record that is taken; never with one that a newer load has overtaken. */
  onLoad?: (data: Data) => void
  report?: Report
}

export interface Load<Data = unknown> {
  /** Missing until a load has succeeded. It stays while a later one runs, and when that fails. */
  data: Data | undefined
  readonly loading: boolean
  /** The newest load has failed, with `failure`. */
  readonly failed: boolean
  readonly failure: unknown
  /** Never rejects. Without `keep` the record goes at once: for when another one is asked for. */
  reload(options?: { keep?: boolean }): Promise<void>
  /** The load under way no longer counts. */
  cancel(): void
}

/** A record from the backend. The newest load wins, and none counts once its page has closed. */
export function useLoad<Data>(
  load: () => Promise<Data>,
  { immediate = true, onShow = false, onLoad, report = reportFailure }: Options<Data> = {},
): Load<Data> {
  const page = pageOrNull()
  const data = shallowRef<Data>()
  const loading = shallowRef(false)
  const failed = shallowRef(false)
  const failure = shallowRef<unknown>()
  let run = 0
  let ended = false

  async function reload({ keep = true } = {}) {
    const own = ++run
    const counts = () => own === run && !ended && !page?.closed
    if (!counts()) return
    if (!keep) data.value = undefined
    loading.value = true
    failed.value = false
    try {
      const record = await load()
      if (!counts()) return
      data.value = record
      onLoad?.(record)
    } catch (error) {
      if (!counts()) return
      failure.value = error
      failed.value = true
      report(error)
    } finally {
      if (own === run) loading.value = false
    }
  }

  function cancel() {
    run++
    loading.value = false
  }

  if (getCurrentScope()) onScopeDispose(() => (ended = true))
  if (onShow && page) {
    // The page's first "show" follows its opening, which has asked already.
    let asked = immediate && !page.mounted
    page.on('show', () => {
      if (!asked) void reload()
      asked = false
    })
  }
  if (immediate) void reload()
  return reactive({ data, loading, failed, failure, reload, cancel }) as Load<Data>
}
