/*
 * Holds the rules by which the regional goods page differs from the shared one. Buttons and popup
 * depend on whether the goods are sold out or for display only, the quantity is kept within stock
 * and limits, and the order fields combine the running activity with the one in the link. The
 * shared code reaches all this through the `rules` object at the end, whose flags switch further
 * behaviour.
 */
import { usualCheckPreConfirmOrder } from '@/api/promotion/front/usual'
import { OFFER_BUTTONS } from '@/components/coupon/coupons'
import { toast } from '@/platform/ui'
import { accepted } from '@/utils/request'
import { activitiesOf, changePrice, isActivityPriceOn, saleOf } from '../activity'
import type { BarButton } from '../BuyBar.vue'
import { goodsKind, kind } from '../product'
import { limitsOf } from '../quantity'
import type { FinalButton, GoodsRules, GoodsState, NumAction, OpenMode } from '../state'
import type { RegionalProduct } from './source'

const SHORT = '商品库存不足'
const MAX = 999
const STEPS = { add: 1, reduce: -1, edit: 0 }

const productOf = (state: GoodsState): RegionalProduct | null => state.product
const usualPrice = (state: GoodsState) => productOf(state)?.usualPrice ?? 0
/**
 * The stock from the terms comes first, even if it is 0. The product's stock counts only if the
 * terms give none. If both are undefined, the result is NaN and the goods do not count as sold
 * out.
 */
const isSoldOut = (state: GoodsState) => Number(productOf(state)?.usualStock ?? state.product?.productStock) === 0
const isDisplayOnly = (state: GoodsState) => goodsKind(state) === kind.DISPLAY_ONLY

export function barButton(state: GoodsState): BarButton {
  if (isDisplayOnly(state)) return { text: '展示商品', act: 'display' }
  return isSoldOut(state) ? { text: '库存不足', popup: {}, dull: true } : { text: '立即购买', popup: { mode: 'buy' } }
}

/**
 * Unlike in the bar, being sold out is tested before display only, and that button has no action.
 */
function finalButton(state: GoodsState): FinalButton {
  if (isSoldOut(state)) return { text: '库存不足' }
  return isDisplayOnly(state) ? { text: '展示商品', act: 'display' } : { text: '立即购买', act: 'buy' }
}

/**
 * Only the mode "buy" is refused. Any other mode, even the empty one, opens the popup for sold-out
 * goods.
 */
function openPopup(state: GoodsState, mode: OpenMode = 'buy') {
  const isRefused = mode === 'buy' && isSoldOut(state)
  if (isRefused) toast(SHORT)
  return !isRefused
}

function editNum(state: GoodsState, action: NumAction) {
  const typed = String(state.currentSpecNum).trim()
  // Signs, fractions and an empty field fail this test and lead to 1, whatever the action.
  const isWhole = /^\d+$/.test(typed) && Number(typed) > 0
  // While another product loads, its stock and limits are unknown.
  const most = state.choosing ? MAX : Math.min(MAX, Number(state.product?.productStock) || 0, ...limitsOf(state))
  // With 3 in stock, "+" at 3 wants 4 and is cut back to 3. The lower bound is applied last, so
  // the quantity stays at 1 even with a stock of 0.
  const wanted = isWhole ? Number(typed) + STEPS[action] : 1
  state.currentSpecNum = Math.max(1, Math.min(wanted, most))
  // Reaching the maximum exactly already greys "+".
  state.noEdit = wanted >= most
  return isWhole ? '' : SHORT
}

/** Returns the fields for the order check. The activity of the link takes precedence over the product's own. */
function checkFields(state: GoodsState) {
  // The spreads below depend on their order: the link's id and type come last and replace those of
  // the running activity, each on its own.
  const { promotionId, promotionType, preParam } = state
  const isRunning = isActivityPriceOn(state)
  return {
    isCart: false,
    productId: state.productId,
    number: state.currentSpecNum,
    source: 1,
    productPrice: isRunning && saleOf(state) ? changePrice(state) : usualPrice(state),
    ...(isRunning && promotionId && { promotionId, promotionType }),
    ...(preParam.promotionId && { promotionId: preParam.promotionId }),
    ...(preParam.promotionType && { promotionType: preParam.promotionType }),
  }
}

/**
 * Asks the server whether this quantity may be ordered. An answer without the success flag counts
 * as a refusal and shows the server's message.
 */
async function preCheck({ currentSpecNum: buyNum, productId, preParam: { promotionId } }: GoodsState) {
  const { data } = await accepted(usualCheckPreConfirmOrder({ buyNum, productId, promotionId }))
  if (data?.checkPreConfirmOrderSuccessFlag) return true
  toast(data?.errorMessage ?? '')
  return false
}

/**
 * `satisfies` checks the object but keeps its exact type, so members that are optional in
 * `GoodsRules` can be called directly.
 */
export const rules = {
  openPopup,
  editNum,
  checkFields,
  preCheck,
  whenOver: ({ goodsId, productId }) => ({ path: '/standard/product/detail', query: { productId, goodsId } }),
  zonePrice: usualPrice,
  headPrices: (state) => [usualPrice(state)],
  finalButtons: (state) => [finalButton(state)],
  // A product gets its activities only after a specification was chosen, because `hasActivity` is
  // not set before.
  activitiesOf: (product: RegionalProduct) => (product.hasActivity ? activitiesOf(product) : []),
  // A value without a matching entry gives no button.
  couponButton: ({ isReceive }) => OFFER_BUTTONS[Number(isReceive)] ?? null,
  // Only the link's activity goes to the order page, not the product's own. Missing values become
  // empty strings.
  orderQuery: ({ goodsId, productId, currentSpecNum, preParam: { promotionId = '', promotionType = '' } }) => ({
    orderType: 1,
    goodsId,
    productId,
    numbers: currentSpecNum,
    ifcart: 2,
    promotionId,
    promotionType,
  }),
  mostReviews: 1,
  noCalendar: true,
  ordersInHost: true,
  shopWideCoupons: true,
  keepsEmptyOffers: true,
  prefersStoredAddress: true,
  fullDeliveryLine: true,
} satisfies GoodsRules
