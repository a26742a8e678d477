import { service } from './shell'

interface AppCache {
  /** Returns the size in bytes. */
  cacheSize(): Promise<number>
  clearCache(): Promise<void>
}

/** Cache with the files of opened pages. The app's first files are in another cache, which is not cleared. */
const OPENED_PAGES = 'opened-pages'

export const { cacheSize, clearCache } = service<AppCache>('cache', {
  async cacheSize() {
    if (!(await window.caches?.has(OPENED_PAGES))) return 0
    const answers = await (await caches.open(OPENED_PAGES)).matchAll()
    const files = await Promise.all(answers.map((answer) => answer.blob()))
    return files.reduce((sum, { size }) => sum + size, 0)
  },
  clearCache: async () => void (await window.caches?.delete(OPENED_PAGES)),
})
