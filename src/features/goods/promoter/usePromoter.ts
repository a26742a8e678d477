/*
 * Sets up the state of the promoters' goods page from the filtered query, connects it to the
 * shared goods loading with this page's source and rules, and adds the page's own actions. State
 * and goods functions are created first because the loading, the cash-back queue and the reminder
 * all work on them.
 */
import { spreaderStoreEdit } from '@/api/spreader/front/spreaderStore'
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import appEvent, { hostRecord } from '@/utils/app-event'
import { isSignedIn, openLogin } from '@/utils/login'
import { accepted } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { promotion } from '../activity'
import { useCashBack, useReminder } from '../side/useActivities'
import { newGoodsState } from '../state'
import { isCashBack } from '../storefront/entry'
import { useGoodsDetail } from '../useGoodsDetail'
import { useZoneLoad } from '../visit'
import { rules } from './rules'
import { entryOf, source } from './source'

/** Loads the goods page of the promoters (推手) and provides its actions, except for sharing. */
export function usePromoter() {
  const page = usePage()
  const state = newGoodsState(entryOf(page.query), rules)
  const goods = useGoodsDetail(state, source)
  const { promotionId, spreaderGoodsId = '' } = state.preParam

  // Returns false as soon as the login has been started, without waiting for its outcome, so a
  // caller must stop there.
  function requireMember() {
    if (isSignedIn()) return true
    const host = hostRecord()
    if (host) appEvent.goAppLogin(host)
    else
      void modal({ title: '温馨提示!', content: '您需要先登录哦～' }).then(
        (yes) => yes && openLogin({ returnTo: page }),
      )
    return false
  }

  const load = useZoneLoad({ ...goods, state })

  // The queue's id is read from the raw query because `entryOf` removes it. Without one, the
  // link's activity id serves instead.
  const cashBack = useCashBack(state, () => page.query.freeQueueId || promotionId)
  state.showEntrance = isCashBack(state.preParam)
  if (state.showEntrance) void cashBack.reload()
  // The newly chosen product may have a cash-back activity even if the link has none, so the state
  // is tested at that moment.
  goods.onChosen(() => state.promotionId && state.promotionType === promotion.CASH_BACK && cashBack.reload())

  const addToOwn = useSubmit(async () => {
    const wish = { productIds: state.productId, isCollect: true, spreaderGoodsIds: spreaderGoodsId }
    toast((await accepted(spreaderStoreEdit(wish))).msg)
  })

  const goEntrance = () =>
    router.navigate({ path: '/extra/freeQueue/index', query: { freeQueueId: promotionId, goodsId: state.goodsId } })

  return {
    ...goods,
    state,
    requireMember,
    load,
    addToOwn,
    goEntrance,
    secKillPreview: useReminder({ ...goods, state, requireMember }),
  }
}
