import { cents, refuse } from '../../core'
import type { World } from '../../world'
import { covers, discountCents } from '../coupon/coupons'
import type { Coupon } from '../coupon/records'
import { storeOf } from '../goods/find'
import type { Goods, Product } from '../goods/records'
import { bestFullDiscount } from '../promotion/fullDiscounts'
import { freightCents } from '../seller/logistics/freight'
import type { Store } from '../shop/records'
import type { RedPacket } from '../wallet/records'

/* Amounts in this file are whole cents, except the `value` of an `Offer`. */

/** `promotionType` of goods in the shop's full reduction (满减). */
export const FULL_REDUCTION = 201

/** One product of an order, with its price. */
export interface Line {
  goods: Goods
  product: Product
  number: number
  /** Amount that is due now for one piece. */
  price: number
  /** Full price of one piece, if `price` is a deposit or a balance. */
  shownPrice?: number
  promotionType: number
  promotionId: number
}

/** A member's copy of a coupon. `value` is in yuan, or in 折 for a discount coupon: 8.5 means 15% off. */
export interface Offer {
  code: string
  coupon: Coupon
  value: number
}

export interface Choice {
  /** Codes of the chosen shop coupons, by store id. */
  storeCoupons?: Record<number, string>
  platformCoupon?: string
  /** Uses the best coupon where none is chosen. */
  auto?: boolean
  /** Points to pay with, and how many the member has. */
  integral?: number
  memberIntegral?: number
  cityCode?: string
  /** Charges no freight now: for deposits, gifts, pickups and orders paid by red packets. */
  noFreight?: boolean
}

type Priced = Line & { left: number }
const sum = (lines: { left: number }[]) => lines.reduce((all, line) => all + line.left, 0)

/** Subtracts an amount from the lines, in proportion to their price. Returns what was subtracted, in cents. */
function takeOff(lines: { left: number }[], amount: number) {
  let rest = sum(lines)
  let open = Math.min(amount, rest)
  const taken = open
  for (const line of lines) {
    const part = rest ? Math.round((open * line.left) / rest) : 0
    rest -= line.left
    line.left -= part
    open -= part
  }
  return taken
}

const coveredBy = ({ coupon }: Offer, lines: Priced[]) => lines.filter((line) => covers(coupon, line.goods))

/** Subtracts the chosen or the best coupon from the lines. Also returns all coupons that they can use. */
function useCoupon(offers: Offer[], lines: Priced[], code = '', auto = false) {
  const usable = offers
    .map((offer) => ({ ...offer, off: discountCents(offer.coupon, sum(coveredBy(offer, lines)), offer.value) }))
    .filter((offer) => offer.off > 0)
  const best = auto ? [...usable].sort((a, b) => b.off - a.off)[0] : undefined
  const chosen = usable.find((offer) => offer.code === code) ?? best
  return { usable, chosen, off: chosen ? takeOff(coveredBy(chosen, lines), chosen.off) : 0 }
}

/** Returns the full price of the goods, even if only a part is due now. */
export const soldFor = (lines: Line[]) =>
  lines.reduce((all, line) => all + (line.shownPrice ?? line.price) * line.number, 0)

function freight(world: World, store: Store, lines: Line[], cityCode?: string) {
  if (store.freeFreightFrom && soldFor(lines) >= cents(store.freeFreightFrom)) return 0
  return freightCents(world, lines, cityCode)
}

function priceStore(world: World, store: Store, lines: Priced[], offers: Offer[], choice: Choice) {
  const goodsAmount = sum(lines)
  const reducible = lines.filter((line) => line.promotionType === FULL_REDUCTION)
  const { off, gift } = bestFullDiscount(world, reducible)
  const fullOff = takeOff(reducible, off)
  const coupons = useCoupon(
    offers.filter(({ coupon }) => coupon.storeId === store.storeId),
    lines,
    choice.storeCoupons?.[store.storeId],
    choice.auto,
  )
  const expressFee = choice.noFreight ? 0 : freight(world, store, lines, choice.cityCode)
  return {
    store,
    lines,
    goodsAmount,
    fullOff,
    gifts: gift ? [gift] : [],
    coupons,
    expressFee,
    total: sum(lines),
    platformOff: 0,
    integralOff: 0,
    packetOff: 0,
    coinOff: 0,
  }
}
export type StorePrice = ReturnType<typeof priceStore>

/** Returns the numbers of points to choose from: whole yuan up to the platform's limit, in about 12 steps. */
function integralSteps({ settings }: World, due: number) {
  const ratio = Number(settings.integral_conversion_ratio)
  const most =
    settings.integral_cash_out_is_enable === '1'
      ? Math.floor((due * Number(settings.integral_max_deduct_rate)) / 10_000)
      : 0
  const step = Math.max(1, Math.ceil(most / 12))
  const steps = Array.from({ length: Math.floor(most / step) }, (_, at) => (at + 1) * step)
  if (most && steps.at(-1) !== most) steps.push(most)
  return steps.map((yuan) => yuan * ratio)
}

function checkIntegral({ settings }: World, integral: number, held: number, due: number, steps: number[]) {
  if (integral > held) refuse(255, '积分不足')
  if (due < cents(settings.integral_use_lowest_amount))
    refuse(255, `订单满${settings.integral_use_lowest_amount}元可用积分`)
  if (integral % Number(settings.integral_conversion_ratio))
    refuse(255, `积分须为${settings.integral_conversion_ratio}的整数倍`)
  if (integral > (steps.at(-1) ?? 0)) refuse(255, `本单最多可用${steps.at(-1) ?? 0}积分`)
}

/** Prices an order: shop by shop, then the platform's coupon, then points. */
export function priceOrder(world: World, lines: Line[], offers: Offer[] = [], choice: Choice = {}) {
  const priced = lines.map((line) => ({ ...line, left: line.price * line.number }))
  const storeIds = [...new Set(lines.map(({ goods }) => goods.storeId))]
  const stores = storeIds.map((id) =>
    priceStore(
      world,
      storeOf(world, id)!,
      priced.filter(({ goods }) => goods.storeId === id),
      offers,
      choice,
    ),
  )
  /** Runs a deduction for the whole order, and stores each shop's share of it in `field`. */
  const noted = <Result>(field: 'platformOff' | 'integralOff', deduct: () => Result) => {
    const before = stores.map((one) => sum(one.lines))
    const result = deduct()
    stores.forEach((one, at) => (one[field] = before[at] - sum(one.lines)))
    return result
  }
  const platform = noted('platformOff', () =>
    useCoupon(
      offers.filter(({ coupon }) => !coupon.storeId),
      priced,
      choice.platformCoupon,
      choice.auto,
    ),
  )
  const due = sum(priced)
  const integralList = integralSteps(world, due)
  const integral = choice.integral ?? 0
  if (integral) {
    // The minimum for points always includes the freight: the buyer may still switch between delivery and pickup.
    const whole = due + stores.reduce((all, one) => all + freight(world, one.store, one.lines, choice.cityCode), 0)
    checkIntegral(world, integral, choice.memberIntegral ?? 0, whole, integralList)
    noted('integralOff', () => takeOff(priced, cents(integral / Number(world.settings.integral_conversion_ratio))))
  }
  return { stores, platform, integralList, integral }
}
export type OrderPrice = ReturnType<typeof priceOrder>

/** Returns the amount due for one shop's part of the order. */
export const dueOf = ({ lines, expressFee }: StorePrice, delivered = true) => sum(lines) + (delivered ? expressFee : 0)
export const dueOfAll = ({ stores }: OrderPrice, delivered = true) =>
  stores.reduce((all, one) => all + dueOf(one, delivered), 0)

/** Pays for a shop's goods with red packets, and returns each amount. A goods packet (商品红包) pays for one piece. */
export function payWithPackets(price: StorePrice, packets: RedPacket[]) {
  const pieces = price.lines.flatMap((line) => Array.from({ length: line.number }, () => line.price))
  return packets.map((packet) => {
    const most = packet.redPacketType === 2 ? (pieces.pop() ?? 0) : cents(packet.availableAmount)
    const off = takeOff(price.lines, most)
    price[packet.redPacketType === 3 ? 'coinOff' : 'packetOff'] += off
    return off
  })
}
