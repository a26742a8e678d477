import { router, type Address, type Page } from '@/platform/page'

const DESK = '/seller_order/index'
const LISTS = [DESK, '/seller_order/search', '/seller_spreader/index', '/seller_spell/order']

const openList = () => [...router.pages].reverse().find(({ path }) => LISTS.includes(path))

/**
 * `return endAtList(page, to)` ends a submit like `page.leave`: back to the open list of orders as he left it, or where a
 * look began; where there is neither, `to` takes the page's place.
 */
export function endAtList(page: Page, to: Address, afterMs?: number) {
  const leaving = page.leave(() => router.backTo(openList()?.path ?? DESK) || router.leave(to), afterMs)
  // While the toast is read: what has been sent must not stand there with its old buttons.
  openList()?.renew()
  return leaving
}
