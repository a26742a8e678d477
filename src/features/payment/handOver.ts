import type { RoutePath } from '@/config/pages'
import { router, safeDecode, usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'

/*
 * A bank's page opens inside the app, under the app's own address. A manipulated link could show a false bank page
 * there. So only `handOver` decides what the page shows. `useHandedOver` returns it, also after a reload.
 */
export interface Handed {
  url?: string
  /** HTML document to show instead of an address. */
  html?: string
}

const KEYS = memberStorage('handedOver:*')
const keyOf = (path: string) => KEYS.replace('*', path)

export function handOver(path: RoutePath, handed: Handed) {
  storage.set(keyOf(path), handed)
  return router.navigate({ path, query: { url: handed.url && encodeURIComponent(handed.url) } })
}

export function useHandedOver(): Handed {
  const page = usePage()
  const key = keyOf(page.path)
  const handed = storage.get<Handed>(key)
  if (!handed || (handed.url ?? '') !== safeDecode(page.query.url ?? '')) return {}
  page.on('unload', () => storage.remove(key))
  return handed
}
