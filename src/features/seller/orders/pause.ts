import type { Page } from '@/platform/page'

/** Time to read a toast before the page moves on; a submit that awaits it stays busy meanwhile. */
export const pause = (page: Page, ms: number) => new Promise<void>((resolve) => page.later(ms, resolve))
