import { cents } from '../../core'
import type { World } from '../../world'
import { goodsOf } from '../goods/find'
import { isRunning } from '../goods/goods'
import type { Goods } from '../goods/records'
import type { FullDiscount, Level } from './records'

export const FULL_NAMES = { 201: '满减', 203: '满N元折扣', 204: '满N件折扣' }

/** Returns a shop's running discounts. Payments at the shop (kind 4) and bookings (kind 5) get none. */
export const fullDiscountsOf = (world: World, { storeId, isVirtualGoods }: Goods) =>
  world.fullDiscounts.filter((one) => one.storeId === storeId && isVirtualGoods < 4 && isRunning(one))

/** Returns a level's gift while it is in stock. */
function giftOf(world: World, { giftGoodsId }: Level) {
  const goods = giftGoodsId ? goodsOf(world, giftGoodsId) : undefined
  const product = goods?.products.find((one) => one.productStock > 0)
  return goods && product ? { goods, product } : undefined
}

/** Returns a text for each level, such as "满<99>元减<10>元". The app highlights the parts in angle brackets. */
export const levelTexts = (world: World, { promotionType, levels }: FullDiscount) =>
  levels.map(
    (level) =>
      `满<${level.fullValue}>${promotionType === 204 ? '件' : '元'}` +
      (promotionType === 201 ? `减<${level.minusValue}>元` : `打<${level.minusValue / 10}>折`) +
      (giftOf(world, level) ? '送赠品' : ''),
  )

/** Returns the best discount for these lines: cents off, and the gift if there is one. */
export function bestFullDiscount(world: World, lines: { goods: Goods; number: number; left: number }[]) {
  const total = lines.reduce((sum, line) => sum + line.left, 0)
  const pieces = lines.reduce((sum, line) => sum + line.number, 0)
  const offers = (lines.length ? fullDiscountsOf(world, lines[0].goods) : []).flatMap(({ promotionType, levels }) => {
    const [level] = levels
      .filter(({ fullValue }) => (promotionType === 204 ? pieces >= fullValue : total >= cents(fullValue)))
      .sort((a, b) => b.fullValue - a.fullValue)
    if (!level) return []
    const off = promotionType === 201 ? cents(level.minusValue) : total - Math.round((total * level.minusValue) / 100)
    return { off, gift: giftOf(world, level) }
  })
  return offers.sort((a, b) => b.off - a.off)[0] ?? { off: 0, gift: undefined }
}
