import type { Amount } from '@/utils/types'
import { ANNOUNCED, changePrice, hasActivity, isDeposit, leaderPrice, RUNNING, saleOf } from './activity'
import { goodsKind, inStock, isOnSale, kind } from './product'
import type { FinalButton, GoodsState, OpenMode, PinMode } from './state'

/**
 * Prepares the specification popup for a mode and returns whether it may open. To buy, or without a mode, the chosen
 * product or the one loaded with the page must be in stock.
 */
export function openPopup(state: GoodsState, mode?: OpenMode): boolean {
  const free = mode !== undefined && mode !== 'buy'
  if (!free && ![state.defaultProduct, state.product].some((one) => Number(one?.productStock))) return false

  // Before a pin group (拼团) starts, "立即购买" opens the popup without a mode. It must not offer the group then.
  const offersGroup = mode === undefined ? saleOf(state) === 'pin' : !!state.pinInfo
  const named = mode === 'add' || mode === 'buy' || mode === 'pay'
  state.showSpecModelType = named ? mode : ''
  if (mode === 'joinLeague') state.pinButState = 3
  else if (!named && offersGroup) state.pinButState = ({ pinAlone: 0, pinLeague: 1, '': 2 } as const)[mode ?? '']
  state.currentSpecNum = 1
  state.noEdit = false
  return true
}

/** Returns how the buyer takes part in the running pin group (拼团), or null if none is running. */
export const pinModeOf = (state: GoodsState): PinMode => (saleOf(state) === 'pin' ? state.pinButState : null)

/** Returns the price at the top of the popup. In a pin group it depends on how the buyer takes part. */
export function headPrice(state: GoodsState): Amount | null {
  const { pinInfo, product } = state
  const mode = pinModeOf(state)
  if (saleOf(state) === 'pin') {
    if (mode === 3) return pinInfo!.spellPrice ?? null
    return mode ? leaderPrice(state) : (product?.productPrice ?? null)
  }
  // Before and after an activity, the popup shows the product's own price.
  return saleOf(state) ? changePrice(state) : (product?.productPrice ?? null)
}

export function tagsOf(state: GoodsState): string[] {
  const { secKillInfo, preSellInfo, ladderInfo } = state
  const tags: [string, unknown][] = [
    ['限时秒杀', secKillInfo?.state === ANNOUNCED || secKillInfo?.state === RUNNING],
    ['预售', preSellInfo?.pre_run === RUNNING],
    ['阶梯团', ladderInfo],
    ['拼团', pinModeOf(state)],
  ]
  return tags.filter(([, holds]) => holds).map(([text]) => text)
}

const SOLD_OUT: FinalButton = { text: '库存不足' }

function pinButtons(state: GoodsState): FinalButton[] {
  const alone: FinalButton = { text: '单独买', price: state.product?.productPrice, act: 'buy', pin: 0 }
  const open: FinalButton = { text: '去开团', price: leaderPrice(state), act: 'buy', pin: 1 }
  const join: FinalButton = { text: '去参团', price: state.pinInfo!.spellPrice ?? 0, act: 'buy', pin: 3 }
  return { 0: [alone], 1: [open], 2: [alone, open], 3: [join] }[state.pinButState ?? 0]
}

function plainButtons({ showSpecModelType, isGift }: GoodsState, goods: number): FinalButton[] {
  const buying = showSpecModelType === 'buy'
  if (goods === kind.DISPLAY_ONLY) return buying ? [{ text: '展示商品', act: 'display' }] : []
  if (goods === kind.PAID_AT_SHOP) return buying ? [{ text: '线下购买商品' }] : []
  if (showSpecModelType === 'add') return [{ text: '加入购物车', act: 'cart' }]
  if (isGift && !buying)
    return [
      { text: '加入礼品篮', act: 'cart' },
      { text: '立即赠送', act: 'buy' },
    ]
  return [{ text: '立即购买', act: 'buy' }]
}

/** Returns the buttons at the bottom of the popup. A running activity comes before any other state. */
export function finalButtons(state: GoodsState): FinalButton[] {
  const stocked = inStock(state)
  switch (saleOf(state)) {
    case 'seckill':
      return stocked ? [{ text: '立即秒杀', act: 'buy' }] : [{ text: '已抢光' }]
    case 'presale':
      return stocked ? [{ text: isDeposit(state) ? '立即付定金' : '立即购买', act: 'buy' }] : [SOLD_OUT]
    case 'ladder':
      return stocked ? [{ text: '立即付定金', act: 'buy' }] : [SOLD_OUT]
    case 'pin':
      return stocked ? pinButtons(state) : [SOLD_OUT]
  }
  if (!isOnSale(state)) return [{ text: '商品已下架' }]
  return stocked ? plainButtons(state, goodsKind(state)) : [SOLD_OUT]
}

/** Whether the chosen product or its price is still loading, so that buying has to wait. */
export const isSettling = ({ choosing, pricing }: GoodsState) => choosing || pricing

/** Whether activities are loading and none is known yet. The price is unknown then, and the bar has no buttons. */
export const isPriceUnknown = (state: GoodsState) => state.pricing && !hasActivity(state)
