import { router, type Address } from '@/platform/page'

const LISTS = ['/seller_order/index', '/seller_order/search', '/seller_spreader/index', '/seller_spell/order']

/** Back to the open list of orders as he left it; where there is none, `to` takes the page's place. */
export function backToList(to: Address) {
  const open = [...router.pages].reverse().find(({ path }) => LISTS.includes(path))
  if (!open || !router.backTo(open.path)) router.leave(to)
}
