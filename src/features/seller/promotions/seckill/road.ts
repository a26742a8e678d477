import type { ActivityGoods } from '@/api/promotion/seller/activity'
import { router, usePage, type RoutePath } from '@/platform/page'
import { copyOf } from '@/utils/copy'

type Query = Record<string, string | undefined>

/** Opens the next page of a sign-up. The form's choices go into the address, the goods into a message. */
export function handOn(
  path: RoutePath,
  { seckillId, storeId, stageId, labelId, activityTime, stype }: Query,
  data: ActivityGoods[],
) {
  const page = router.navigate({ path, query: { seckillId, storeId, stageId, labelId, activityTime, stype } })
  page?.channel.emit('acceptDataFromOpenerPage', { data: copyOf(data) })
  return page
}

/** Closes all pages of the sign-up, including the first form, and opens the list. */
export function endRoad() {
  const first = router.pages.findIndex(({ path }) => path === '/seller_seckill/add')
  router.back(router.pages.length - 1 - first)
  router.redirect('/seller_seckill/index')
}

export const onHandedGoods = (take: (rows: ActivityGoods[]) => void) =>
  usePage().opener.on('acceptDataFromOpenerPage', ({ data }) => take(data))
