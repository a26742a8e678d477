import type { BarButton } from '../BuyBar.vue'
import { isDeposit, leaderPrice, saleOf } from '../activity'
import { goodsKind, inStock, isOnSale, kind } from '../product'
import type { GoodsState, OpenMode } from '../state'

const open = (text: string, mode?: OpenMode, more: Partial<BarButton> = {}): BarButton => ({
  text,
  popup: { mode },
  ...more,
})

const gift: BarButton = { text: '赠送', popup: { gift: true } }
/** Grey button that still opens the specification popup: another specification may be in stock. */
const soldOut = (text = '库存不足') => open(text, '', { dull: true })

function activityButtons(state: GoodsState): BarButton[] | null {
  const sale = saleOf(state)
  const stocked = inStock(state)
  if (!sale) return null
  if (sale === 'seckill') {
    const left = stocked && state.seckillStock !== 0
    const buy = left ? open('立即秒杀') : soldOut('已抢光')
    return stocked && !state.preParam.qrCodeId ? [gift, buy] : [buy]
  }
  if (!stocked) return [soldOut()]
  if (sale === 'pin') {
    return [
      open('单独买', 'pinAlone', { price: state.product?.productPrice, second: true }),
      open('去开团', 'pinLeague', { price: leaderPrice(state) }),
    ]
  }
  return [open(sale === 'ladder' || isDeposit(state) ? '立即付定金' : '立即支付')]
}

function queueButtons({ spreaderAmount, preParam }: GoodsState, goods: number): BarButton[] {
  const buy = open('立即购买', 'buy')
  const shares = Number(spreaderAmount) !== 0 && !Number(preParam.shareMemberId) && goods !== kind.PAID_AT_SHOP
  return shares ? [{ text: `分享赚¥${Number(spreaderAmount).toFixed(2)}`, act: 'share', second: true }, buy] : [buy]
}

/** Returns the purchase buttons of the storefront's goods page. */
export function barButtons(state: GoodsState): BarButton[] {
  const ofActivity = activityButtons(state)
  if (ofActivity) return ofActivity
  if (!isOnSale(state)) return [{ text: '商品已下架', dull: true }]
  if (!inStock(state)) return [soldOut()]

  const { preParam, showEntrance } = state
  const goods = goodsKind(state)
  const plain = !preParam.qrCodeId && !preParam.redPacketType
  const gifts = goods === kind.PHYSICAL && plain ? [gift] : []
  if (goods === kind.PAID_AT_SHOP) return [{ text: '线下购买商品', dull: true }]
  if (showEntrance) return [...gifts, ...queueButtons(state, goods)]
  if (goods === kind.DISPLAY_ONLY) return [{ text: '展示商品', act: 'display' }]
  if (goods === kind.PHYSICAL && !preParam.redPacketType)
    return [...gifts, open('加入购物车', 'add', { second: true }), open('立即购买')]
  return [...gifts, open('立即购买', 'buy')]
}
