import { isActivityPriceOn, RUNNING } from './activity'
import type { GoodsState, NumAction } from './state'

const SHORT = '您添加的库存不足'
const LIMITED = '购买数量不能超过限购数量哦'
const MAX = 999

const digits = (value: number | string) => String(value).replace(/\D/g, '')

/** Sets the quantity and returns `told`, a message for the buyer. `stuck` greys the plus button. */
function set(state: GoodsState, quantity: number, stuck = false, told = ''): string {
  state.currentSpecNum = Math.max(1, quantity)
  state.noEdit = stuck
  return told
}

/** Returns the purchase limit per buyer (0: none) and the remaining stock. */
function boundsOf(state: GoodsState) {
  const { bargainGoods_limitNum, secKillInfo, preSellInfo, pinInfo, ladderInfo, product } = state
  const stock = Number(product?.productStock) || 0
  if (Number(bargainGoods_limitNum) > 0) return { limit: Number(bargainGoods_limitNum), stock }
  if (secKillInfo?.state === RUNNING) {
    const { upperLimit, productStock, seckillStock } = secKillInfo
    const left = state.rules.productStockOnly ? stock : Math.min(productStock ?? stock, seckillStock ?? stock)
    return { limit: Number(upperLimit) || 0, stock: left }
  }
  const limit = preSellInfo?.startTime ? preSellInfo.buyLimit : pinInfo ? pinInfo.buyLimit : ladderInfo?.buyLimitNum
  return { limit: Number(limit) || 0, stock }
}

function activityAddEdit(state: GoodsState, adding: boolean): string {
  const typed = digits(state.currentSpecNum)
  if (!typed) return set(state, 1, state.noEdit)
  const quantity = Number(typed)
  const { limit, stock } = boundsOf(state)
  const next = quantity + Number(adding)
  if (limit > 0 && limit < stock)
    return quantity >= limit ? set(state, limit, true, next > limit ? LIMITED : '') : set(state, next)
  if (quantity >= stock) return set(state, stock, true, next > stock ? SHORT : '')
  return quantity > MAX ? set(state, MAX, true) : set(state, next)
}

/** Updates the quantity after a tap on "+" or "-", or after typing. Returns a message for the buyer or ''. */
export function editNum(state: GoodsState, action: NumAction): string {
  const typed = String(state.currentSpecNum)
  if (typed.includes('.') || Number(typed) <= 0) return set(state, 1, state.noEdit)

  const quantity = Number(digits(typed)) || 1
  if (action === 'reduce') return set(state, quantity - 1)

  const adding = action === 'add'
  // The stock of the chosen product is still unknown. The quantity is checked again before buying.
  if (state.choosing) return set(state, quantity + Number(adding))
  if (isActivityPriceOn(state) || state.preParam.bargainGoodsId) return activityAddEdit(state, adding)

  const next = quantity + Number(adding)
  const stock = Number(state.product?.productStock) || 0
  if (next > stock && !state.userIsVirtually) return set(state, stock, true, SHORT)
  return set(state, next)
}

/** Returns the purchase limits to show beside the quantity. */
export function limitsOf(state: GoodsState): number[] {
  const { bargainGoods_limitNum, preSellInfo, ladderInfo, pinInfo, secKillInfo } = state
  const own = [preSellInfo?.buyLimit, ladderInfo?.buyLimitNum, pinInfo?.buyLimit, secKillInfo?.upperLimit]
  const special = state.preParam.bargainGoodsId ? [bargainGoods_limitNum] : []
  return [...special, ...(isActivityPriceOn(state) ? own : [])].map(Number).filter((limit) => limit > 0)
}
