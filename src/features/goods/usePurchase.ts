import { shallowRef } from 'vue'
import { orderOperateCheck, type CheckRefusal } from '@/api/business/front/orderOperate'
import { putIntoCart } from '@/components/cart/addPiece'
import { router, usePage, type Address } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import appEvent, { hostRecord } from '@/utils/app-event'
import { isSignedIn } from '@/utils/login'
import { accepted, Refusal, reportFailure, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { hasRoom } from './booking/calendar'
import { cartFields, checkFields, orderQuery } from './order'
import { goodsKind, kind } from './product'
import { editNum } from './quantity'
import type { GoodsPage } from './state'

const REFUSED_GOODS = 267
const PRICES_CHANGED = 7
const PROMOTION_CHANGED = 5
const MAX = 999_999_999
const DEEP_STACK = 10
const CHAIN = ['isJinGang', 'zhuangTiIds', 'navigationId']

interface Hooks {
  /** Closes the specification popup. */
  done: () => void
  added: () => void
  /** Opens the popup about a refused order: 0 shows the goods with new prices, 1 says that the activity has changed. */
  explain: (popup: 0 | 1) => void
}

/** Adds the current product to the cart, or lets the backend check the purchase and opens the order page. */
export function usePurchase({ state, requireMember }: Pick<GoodsPage, 'state' | 'requireMember'>, hooks: Hooks) {
  const page = usePage()
  const exception = shallowRef<CheckRefusal | null>(null)
  let toOrder = () => {}
  /** Whether the buyer was already told that the activity has changed. */
  let promotionChanged = false
  const orderingHost = () => state.rules.ordersInHost && hostRecord()

  const addCart = useSubmit(async () => {
    if (!requireMember()) return
    if (settleQuantity()) return
    const told = await putIntoCart(cartFields(state))
    hooks.done()
    toast(told)
    hooks.added()
  })

  /** Returns why special-price goods cannot be bought now, or ''. */
  function bargainRefusal() {
    if (!state.preParam.bargainGoodsId) return ''
    if (state.bargainGoodsLimitLoading) return '限购信息加载中，请稍后'
    return Number(state.bargainGoods_limitNum) === -1 ? '该商品已达到限购数量' : ''
  }

  /**
   * Whether a stay lacks its days. If so, shows a toast. If this page has no calendar, also opens the ordinary goods
   * page, which has one. Tickets have no list of days and need none.
   */
  function lacksStay() {
    const { goodsData, calendarData, rules, productId, goodsId, preParam } = state
    const days = goodsData?.productPeriodList
    if (goodsKind(state) !== kind.REDEEMED || !days || calendarData.length) return false
    const canChoose = rules.noCalendar || hasRoom(days)
    toast(canChoose ? '请选择日期' : '暂无可预订的日期')
    if (canChoose) hooks.done()
    if (!rules.noCalendar) return true
    const host = orderingHost()
    const query = { productId, goodsId, unionStoreId: preParam.unionStoreId }
    if (host) appEvent.goGoodsDetail(host, productId)
    else router.navigate({ path: '/standard/product/detail', query })
    return true
  }

  /**
   * Corrects the quantity. Returns whether a toast explains the change. `addCart` then stops, because its own toast
   * would replace that one.
   */
  function settleQuantity() {
    const before = Number(state.currentSpecNum)
    const told = (state.rules.editNum ?? editNum)(state, 'edit')
    if (!told || Number(state.currentSpecNum) === before) return false
    toast(told)
    return true
  }

  /** Returns a function that opens the order. Its query is fixed now, so that it matches the order check. */
  function orderOpener() {
    const host = orderingHost()
    const query = (state.rules.orderQuery ?? orderQuery)(state)
    if (host) {
      const order = Object.fromEntries(Object.entries(query).filter(([key]) => !CHAIN.includes(key)))
      return () => {
        state.showState = 1
        appEvent.goConfirmOrder(host, order)
      }
    }
    const to: Address = {
      path: state.isGift ? '/standard/product/gift' : '/expackage/order/confirmOrder',
      query,
    }
    return () => {
      state.showState = 1
      if (router.pages.length >= DEEP_STACK) router.redirect(to)
      else if (!router.navigate(to)) router.redirect(to)
    }
  }

  const buy = useSubmit(
    async () => {
      const refusal = bargainRefusal()
      if (refusal) return toast(refusal)
      if (lacksStay()) return
      const host = orderingHost()
      if (host && !isSignedIn()) return appEvent.goAppLogin(host)
      if (!requireMember()) return
      if (Number(state.currentSpecNum) > MAX) return toast('您添加的库存不足')
      settleQuantity()
      hooks.done()

      toOrder = orderOpener()
      const fields = (state.rules.checkFields ?? checkFields)(state)
      if (state.rules.preCheck && !(await page.wait(state.rules.preCheck(state)))) return
      if (page.closed) return
      storage.set('addressId', state.sourceId)
      await page.wait(accepted(orderOperateCheck(fields)))
      if (!page.closed) toOrder()
    },
    { report: explain },
  )

  /** Removes the link's activity, which is over or has not begun. The goods can then be bought without it. */
  function forgetActivity() {
    const { promotionId: _id, promotionType: _type, freeQueueId: _queue, ...preParam } = state.preParam
    Object.assign(state, { preParam, showEntrance: false })
  }

  function explain(failure: unknown) {
    if (page.closed) return sayNothing(failure)
    const refused =
      failure instanceof Refusal && failure.code === REFUSED_GOODS && (failure.answer?.data as CheckRefusal | null)
    if (!refused) return reportFailure(failure)
    exception.value = refused
    if (Number(refused.state) === PRICES_CHANGED) hooks.explain(0)
    else if (Number(refused.state) !== PROMOTION_CHANGED) toast(refused.stateValue)
    else if (!promotionChanged || !state.rules.whenOver) {
      promotionChanged = true
      if (!state.rules.whenOver) forgetActivity()
      hooks.explain(1)
    } else {
      toast(refused.stateValue)
      router.redirect(state.rules.whenOver(state))
    }
  }

  return { addCart, buy, exception, goNext: () => toOrder() }
}
