import { shallowRef } from 'vue'
import { goodsRecommendList, type GoodsInfo } from '@/api/goods/front/goods'
import { goodsShareGetPostersParam } from '@/api/goods/front/share'
import { productLookLogAdd } from '@/api/member/front/productLookLog'
import { bargainGoodsGetLimitNum } from '@/api/promotion/front/bargainGoods'
import { cashbackProductCashInfo } from '@/api/promotion/front/cashback'
import { seckillIsRemind } from '@/api/promotion/front/seckill'
import { spreaderShareEditRelation } from '@/api/spreader/front/spreaderShare'
import { videoUpdateGoodsClickNum } from '@/api/video/front/video'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { loading, toast } from '@/platform/ui'
import { getCartNum } from '@/utils/cartBadge'
import { whenIdle } from '@/utils/idle'
import { isOk, reportFailure, type Answer } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import { isTable } from '../order'
import { same } from '../product'
import { newGoodsState } from '../state'
import { useGoodsDetail } from '../useGoodsDetail'
import { isCashBack, posterOf, readPoster, readQuery } from './entry'
import { source } from './source'
import { askLogin } from '@/utils/loginGate'

/** Left behind by orders and payments that were not finished. */
const LEFTOVERS = ['wxBrowerBack', 'goodsRemark', 'invoice_info', 'is_need_invoice']
const CATERING_CART = 3
const CASH_BACK_DELAY_MS = 500

const nothing = () => {}

/** Everything that the storefront's goods page loads and reports. */
export function useStorefront() {
  const page = usePage()
  const { query } = page
  const state = newGoodsState(query)
  const goods = useGoodsDetail(state, source)
  const recommendedList = shallowRef<GoodsInfo[]>([])
  const cartNum = shallowRef(0)
  /** No goods to show: refused or not answered. */
  const failed = shallowRef(false)
  let spreaderMemberId = ''

  const tell = (answer: Answer) => void (isOk(answer) || reportFailure(answer))

  function isMember() {
    if (storage.get('USER_ACCESS_TOKEN')) return true
    askLogin({ returnTo: page })
    return false
  }

  /** A guest is bound to the promoter by the login. */
  function bindSpreader() {
    if (!spreaderMemberId) return
    if (storage.get('userInfo')?.access_token) spreaderShareEditRelation({ spreaderMemberId }).catch(nothing)
    else storage.set('u', spreaderMemberId)
  }

  async function countCart() {
    const { storeId = '' } = state.preParam
    const table = isTable(state.preParam) ? { cartType: CATERING_CART, storeId } : undefined
    cartNum.value = (await getCartNum({ onTab: false, cart: table })) ?? cartNum.value
  }

  let cashReads = 0
  async function getCashInfoData(productId = state.preParam.productId as number | string) {
    const own = ++cashReads
    const { freeQueueId, promotionId } = state.preParam
    const answer = await cashbackProductCashInfo({ promotionId: freeQueueId ?? promotionId, productId })
    if (own !== cashReads) return
    if (!isOk(answer)) return tell(answer)
    state.fanliAmount = answer.data.finalAmount
    state.spreaderAmount = answer.data.spreaderAmount
  }

  async function getLimitNum() {
    const { bargainGoodsId } = state.preParam
    if (!bargainGoodsId) return
    const { productId } = state
    state.bargainGoods_limitNum = ''
    state.bargainGoodsLimitLoading = true
    const answer = await bargainGoodsGetLimitNum({ productId, bargainGoodsId }).catch(nothing)
    if (!same(productId, state.productId)) return
    state.bargainGoodsLimitLoading = false
    if (answer && isOk(answer)) state.bargainGoods_limitNum = answer.data?.limitNum ?? ''
  }

  async function getRecommended() {
    const answer = await goodsRecommendList({ queryType: 'goods', productId: state.productId })
    if (isOk(answer)) recommendedList.value = answer.data.list ?? []
    else tell(answer)
  }

  goods.onLoaded((answer) => {
    if (answer) {
      const { storeId } = answer.storeInf ?? {}
      const { unionStoreId, recommendType = '' } = state.preParam
      ryxStatEvent({ behaviorType: 'gpv', goodsId: answer.goodsId, storeId, unionStoreId, recommendType })
    }
    whenIdle(countCart)
    whenIdle(() => getRecommended().catch(nothing))
    void getLimitNum()
  })
  goods.onChosen(({ defaultProduct }) => {
    void getLimitNum()
    if (isCashBack(state.preParam))
      page.timeout(() => void getCashInfoData(defaultProduct.productId).catch(nothing), CASH_BACK_DELAY_MS)
  })

  /** Asks to be reminded of an announced seckill, or no longer. */
  const secKillPreview = useSubmit(async () => {
    if (!isMember()) return
    const info = state.secKillInfo!
    const answer = await seckillIsRemind({
      key: storage.get('USER_ACCESS_TOKEN') ?? '',
      stageProductId: info.stageProductId,
    })
    toast(answer.msg ?? '')
    if (isOk(answer) && state.secKillInfo)
      state.secKillInfo = { ...state.secKillInfo, isRemind: !Number(info.isRemind) }
  })

  /** The product went into the cart. */
  function added() {
    const { goodsId, goodsData, preParam } = state
    const { recommendType = '' } = preParam
    ryxStatEvent({ behaviorType: 'cart', goodsId, storeId: goodsData?.storeInf?.storeId, recommendType })
    void countCart()
  }

  async function readEntry() {
    const paramId = posterOf(query)
    if (!paramId) return readQuery(query)
    const answer = await goodsShareGetPostersParam({ paramId }).catch(nothing)
    return readPoster(query, answer && isOk(answer) ? answer.data : null)
  }

  const logVisit = (visitType: 1 | 2) =>
    productLookLogAdd({ productId: state.productId, visitType }).then(tell, nothing)

  async function getGoods() {
    failed.value = false
    const end = loading('加载中！', { mask: false })
    const stop = page.on('unload', end)
    try {
      await goods.getGoodsDetailDynamic()
    } catch (error) {
      reportFailure(error)
    } finally {
      stop()
      end()
      failed.value = !state.goodsData
    }
  }

  /** A code that could not be read has named no goods: the page begins anew. */
  const retry = () => void (state.goodsId || state.productId ? getGoods() : router.redirect({ path: page.path, query }))

  async function enter() {
    LEFTOVERS.forEach((key) => storage.remove(key))
    const entry = await readEntry()
    if (page.closed) return
    if (entry.payOffline) return void router.redirect(entry.payOffline)

    state.preParam = entry.preParam
    spreaderMemberId = entry.spreaderMemberId
    state.userIsVirtually = !!Number(storage.get('USER_INFO')?.isVirtually)
    if (isCashBack(entry.preParam)) {
      state.showEntrance = true
      getCashInfoData().catch(nothing)
    }
    void getGoods()
    whenIdle(() => logVisit(1))
    page.on('unload', () => void logVisit(2))
    const { videoId } = entry.preParam
    if (videoId) videoUpdateGoodsClickNum({ videoId, goodsId: state.goodsId }).catch(nothing)
    bindSpreader()
    page.on('show', () => {
      bindSpreader()
      if (state.showState) goods.getGoodsDetailDynamic().catch(nothing)
      // Something may have gone into the cart on a page above.
      else if (state.goodsData) void countCart()
    })
  }

  return { ...goods, state, isMember, enter, retry, failed, recommendedList, cartNum, added, secKillPreview }
}
