import { ANNOUNCED, changePrice, isActivityPriceOn, leaderPrice, RUNNING } from '../activity'
import { entryActivity, withoutEmptyFields } from '../order'
import { pinModeOf } from '../popup'
import type { GoodsRules, GoodsState } from '../state'
import { finalButtons, openPopup } from './buttons'
import { isLinked } from './source'

/** Returns the price for the order check. In a running pin group it is the group price, even when buying alone. */
function priceFields(state: GoodsState) {
  const { promotionId, promotionType, product, pinInfo, pinButState, ladderInfo, preSellInfo } = state
  if (promotionId && promotionType && isActivityPriceOn(state))
    return { productPrice: pinInfo?.spellPrice ?? changePrice(state), promotionId, promotionType }
  if (pinInfo && pinButState === 1) return { productPrice: leaderPrice(state) }
  if (ladderInfo?.ladder_run === RUNNING) return { productPrice: ladderInfo.advanceDeposit }
  if (preSellInfo && preSellInfo.pre_run !== ANNOUNCED) return { productPrice: preSellInfo.firstMoney }
  return { productPrice: product?.productPrice }
}

export function checkFields(state: GoodsState) {
  const { promotionId, promotionType } = state.preParam
  // The backend compares the price with the named activity. The link's activity may not include other products.
  const activity = isLinked(state.preParam, state.productId)
    ? withoutEmptyFields({ promotionId, promotionType })
    : entryActivity(state)
  const pin = pinModeOf(state)
  return {
    isCart: false,
    productId: state.productId,
    number: state.currentSpecNum,
    source: 1,
    ...priceFields(state),
    ...(pin === 3 && { spellTeamId: state.spellTeamId }),
    ...activity,
    ...(pin === 0 && { isAloneBuy: true }),
  }
}

export const rules: GoodsRules = {
  openPopup,
  finalButtons,
  checkFields,
  noCalendar: true,
  usualOnLoadOnly: true,
  alwaysShowsStock: true,
  productStockOnly: true,
  ordersInHost: true,
  unsizedCoupons: true,
  keepsEmptyOffers: true,
  hidesDrawnCoupon: true,
  prefersStoredAddress: true,
  freightAsAmount: true,
}
