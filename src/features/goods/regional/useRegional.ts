import { computed, shallowRef } from 'vue'
import { productLookLogAdd } from '@/api/member/front/productLookLog'
import { bindPromoter } from '@/features/login/promoter'
import { usePage } from '@/platform/page'
import { getCartNum } from '@/utils/cartBadge'
import { momentIn, useSecondsLeft } from '@/utils/clock'
import { isSignedIn, promptLogin } from '@/utils/login'
import { accepted, reportRefusal } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { ANNOUNCED, RUNNING, secondsLeft } from '../activity'
import { newGoodsState, type GoodsPage } from '../state'
import { useGoodsDetail } from '../useGoodsDetail'
import { countVideoClick, useRecommended, useZoneLoad } from '../visit'
import { rules } from './rules'
import { entryOf, source } from './source'

/** Loads the goods page of a regional market activity and reports the visit. */
export function useRegional() {
  const page = usePage()
  const { preParam, spreaderMemberId } = entryOf(page.query)
  const state = newGoodsState(preParam, rules)
  const goods = useGoodsDetail(state, source)
  const cartNum = shallowRef(0)

  /** Calls `run` only after a successful load, so that a refusal causes no further requests. */
  const onLoaded: GoodsPage['onLoaded'] = (run) => goods.onLoaded((answer) => answer && run(answer))

  function requireMember() {
    if (!isSignedIn()) void promptLogin({ returnTo: page })
    return isSignedIn()
  }

  onLoaded(async () => {
    ryxStatEvent({ behaviorType: 'gpv', goodsId: state.goodsId, storeId: state.goodsData?.storeInf?.storeId })
    if (!preParam.active_id) cartNum.value = (await getCartNum({ onTab: false })) ?? cartNum.value
  })

  const load = useZoneLoad({ ...goods, state })
  accepted(productLookLogAdd({ productId: state.productId })).catch(reportRefusal)
  countVideoClick(state)
  void bindPromoter(spreaderMemberId)

  // This page has no seckill band whose countdown reloads the price, so it watches the time itself.
  const turn = computed(() => {
    const info = state.secKillInfo
    return info && [ANNOUNCED, RUNNING].includes(info.state) ? momentIn(Math.max(1, secondsLeft(info))) : null
  })
  useSecondsLeft(() => turn.value, goods.activityTurned)

  return { ...goods, onLoaded, state, requireMember, load, cartNum, recommendedList: useRecommended(state, onLoaded) }
}
