import { router, type Address, type Page } from '@/platform/page'

const DESK = '/seller_order/index'
const LISTS = [DESK, '/seller_order/search', '/seller_spreader/index', '/seller_spell/order']

const openList = () => [...router.pages].reverse().find(({ path }) => LISTS.includes(path))

/**
 * `return endAtList(page, to)` ends a submit like `page.leave`. It returns to the open order list or, from a page that
 * was opened `aside` to check something, to the page below. If there is neither, `to` replaces the page.
 */
export function endAtList(page: Page, to: Address, afterMs?: number) {
  const leaving = page.leave(() => router.backTo(openList()?.path ?? DESK) || router.leave(to), afterMs)
  // Reloads the list while the toast shows, so that the changed order loses its old buttons.
  openList()?.renew()
  return leaving
}
