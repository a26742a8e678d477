import type { ActivityGoods } from '@/api/promotion/seller/activity'
import { router, usePage, type RoutePath } from '@/platform/page'
import { copyOf } from '@/utils/copy'

type Query = Record<string, string | undefined>

/** Every step of a sign-up opens the next page: the form's choices go in the address, the goods in a message. */
export function handOn(
  path: RoutePath,
  { seckillId, storeId, stageId, labelId, activityTime, stype }: Query,
  data: ActivityGoods[],
) {
  const page = router.navigate({ path, query: { seckillId, storeId, stageId, labelId, activityTime, stype } })
  page?.channel.emit('acceptDataFromOpenerPage', { data: copyOf(data) })
  return page
}

/** The list takes the place of all steps, the first form included. */
export function endRoad() {
  const first = router.pages.findIndex(({ path }) => path === '/seller_seckill/add')
  router.back(router.pages.length - 1 - first)
  router.redirect('/seller_seckill/index')
}

export const onHandedGoods = (take: (rows: ActivityGoods[]) => void) =>
  usePage().opener.on('acceptDataFromOpenerPage', ({ data }) => take(data))
