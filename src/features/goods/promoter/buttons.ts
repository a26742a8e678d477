/*
 * Builds the buttons of the bar and the popup where goods can be shared for a commission as well
 * as bought. A bar button carries a popup mode, `openPopup()` stores it in the state, and
 * `finalButtons()` picks the popup's buttons from it. The mode lands in either `showSpecModelType`
 * or `pinButState`, and the other field keeps its former value.
 */
import { filters } from '@/utils/filters'
import type { Amount } from '@/utils/types'
import { isDeposit, leaderPrice, saleOf } from '../activity'
import type { BarButton } from '../BuyBar.vue'
import { inStock, isOnSale } from '../product'
import type { FinalButton, GoodsState, OpenMode } from '../state'

const commissionOf = ({ product }: GoodsState) => product?.commission ?? 0
const shareButton = (state: GoodsState) =>
  ({ text: `分享赚¥${filters.toFix(commissionOf(state))}`, act: 'share' }) as const

const open = (text: string, mode: OpenMode, price?: Amount): BarButton => ({
  text,
  price,
  popup: { mode },
  second: true,
})
/**
 * Still opens the popup, because the mode '' skips the stock check in `openPopup()`.
 */
const soldOut = (text = '库存不足'): BarButton => ({ text, popup: { mode: '' }, dull: true })

export const offersAlone = (state: GoodsState) => saleOf(state) === 'pin' || saleOf(state) === 'ladder'

export function barButtons(state: GoodsState): BarButton[] {
  const share = shareButton(state)
  const stocked = inStock(state)
  switch (saleOf(state)) {
    case 'seckill':
      return [stocked ? open('立即秒杀', 'add') : soldOut('已抢完'), share]
    case 'presale':
      return stocked ? [open(isDeposit(state) ? '立即付定金' : '立即支付', 'pay'), share] : [soldOut()]
    case 'pin': {
      const { leaderPrice, spellPrice } = state.pinInfo!
      // A leader price that is missing or 0, even as '0.00', falls back to the group price, and
      // that to 0.
      const lead = open('去开团', 'pinLeague', Number(leaderPrice) || (spellPrice ?? 0))
      return stocked ? [lead, { text: '分享赚佣金', price: commissionOf(state), act: 'share' }] : [soldOut()]
    }
  }
  if (!isOnSale(state)) return [{ text: '商品已下架', dull: true }]
  return stocked ? [open('立即购买', 'add'), share] : [soldOut()]
}

const PIN_MODES = { pinAlone: 0, pinLeague: 1, '': 2, joinLeague: 3 } as const

/** Unlike the storefront's popup, it keeps the quantity, and a buy mode does not reset the pin mode or vice versa. */
export function openPopup(state: GoodsState, mode?: OpenMode): boolean {
  // Looks only at the product loaded with the page. A missing stock becomes NaN and blocks the
  // popup, just as 0 does.
  if ((mode === undefined || mode === 'buy') && !Number(state.defaultProduct?.productStock)) return false
  // Without `pinInfo`, a pin mode ends in the last branch, like undefined, and clears
  // `showSpecModelType`.
  if (mode === 'add' || mode === 'buy' || mode === 'pay') state.showSpecModelType = mode
  else if (mode !== undefined && state.pinInfo) state.pinButState = PIN_MODES[mode]
  else state.showSpecModelType = ''
  return true
}

const buy = (text: string, price?: Amount): FinalButton => ({ text, price, act: 'buy' })

function pinButtons(state: GoodsState): FinalButton[] {
  const { productPrice, spellPrice } = state.pinInfo!
  const lead = buy('去开团', leaderPrice(state))
  const alone: FinalButton = { ...buy('单独买', productPrice ?? 0), pin: 0 }
  // The pin mode is the index: 0 buys alone, 1 opens a group, 2 adds sharing to that, and 3 joins.
  // Null counts as 0.
  return [[alone], [lead], [lead, shareButton(state)], [buy('去参团', spellPrice ?? 0)]][state.pinButState ?? 0]
}

export function finalButtons(state: GoodsState): FinalButton[] {
  const mode = state.showSpecModelType
  const share = shareButton(state)
  const stocked = inStock(state)
  // Returns a notice to put before the buttons, or nothing if there is stock. The buttons after it
  // stay in the list either way.
  const note = (text = '库存不足'): FinalButton[] => (stocked ? [] : [{ text, above: true }])
  const deposit = buy('立即付定金')
  switch (saleOf(state)) {
    case 'seckill':
      return [...note('已抢完'), buy('立即秒杀'), ...(mode === 'add' ? [] : [share])]
    case 'presale':
      // The bar opens a presale in the mode 'pay', which leaves out the share button.
      if (mode === 'pay') return [...note(), isDeposit(state) ? deposit : buy('立即购买')]
      return [...note(), isDeposit(state) ? deposit : buy('立即支付'), share]
    case 'ladder':
      return [...note(), deposit, ...(mode ? [] : [share])]
    case 'pin':
      return stocked ? pinButtons(state) : [{ text: '库存不足' }]
  }
  if (!isOnSale(state)) return [{ text: '商品已下架' }]
  if (!stocked) return [{ text: '库存不足' }]
  // The bar opens ordinary goods with 'add', which gives the single button '立即购买'. The mode ''
  // adds sharing.
  return { '': [buy('立即购买'), share], add: [buy('立即购买')], buy: [share], pay: [deposit] }[mode]
}
