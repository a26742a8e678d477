import { cents, refuse, sameId, timeText, type Ask } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import type { Address } from '../address/records'
import { cartOf, ordinaryOffer, stockFor, toLine } from '../cart/cart'
import type { CartLine } from '../cart/records'
import { heldCoupon, isRunning as isValidCoupon } from '../coupon/coupons'
import { productOf } from '../goods/find'
import { activityOf, isRunning, priceNow, stayPrice, takesPart } from '../goods/goods'
import type { Goods, Product } from '../goods/records'
import type { Order } from '../order/records'
import { limitIn, stockIn, TEAM_CLOSED, teamToJoin } from '../promotion/promotions'
import { activityOfOrder, isStaged, stagePrices } from '../promotion/stages'
import { coinsOf, usablePackets } from '../wallet/packets'
import type { RedPacket } from '../wallet/records'
import { payWithPackets, priceOrder, type Line, type Offer } from './pricing'

type Data = Ask['data']
const isTrue = (value: unknown) => value === true || value === 'true' || value === 1 || value === '1'

/** The goods that a request orders, and the cart lines that they come from. */
export interface Wanted {
  lines: Line[]
  carts: CartLine[]
  /** Selected lines that cannot be ordered: `gone` are no longer for sale, `short` lack stock. */
  gone: CartLine[]
  short: CartLine[]
}

const activityNamed = ({ activities }: World, { promotionId }: Data) =>
  activities.find((one) => promotionId && sameId(one.promotionId, promotionId))

/** Returns the price of a product ordered without the cart. Its activity applies even if the request names none. */
function directOffer(world: World, goods: Goods, product: Product, number: number, data: Data) {
  if (Number(data.redPacketType))
    return { price: cents(product.productPrice), promotionType: 603, promotionId: Number(data.promotionId) || 0 }
  const days = (data.productPeriodList ?? []).map((one: { useDate: string }) => one.useDate).sort()
  if (days.length) return { price: stayPrice(goods, product, days[0], days.at(-1)), promotionType: 0, promotionId: 0 }
  if (goods.periods.length) refuse(255, '请选择日期')
  const activity = activityNamed(world, data) ?? activityOf(world, goods.goodsId, product)
  const ordinary = ordinaryOffer(world, goods, product, number)
  if (!activity || !takesPart(activity, product) || !isRunning(activity)) return ordinary
  const { promotionType, promotionId } = activity
  if (isStaged(activity)) {
    const { deposit, price } = stagePrices(activity, product)
    return { price: deposit, shownPrice: price, promotionType, promotionId }
  }
  if (promotionType === 602) return { ...ordinary, promotionType, promotionId }
  if (promotionType === 102) {
    if (isTrue(data.isAloneBuy)) return ordinary
    const joins = Number(data.spellTeamId) > 0
    return {
      price: cents((!joins && activity.leaderPrices[product.productId]) || activity.prices[product.productId]),
      promotionType,
      promotionId,
    }
  }
  return { price: cents(activity.prices[product.productId]), promotionType, promotionId }
}

/** Returns what a request orders: one product, or the selected lines of a cart. */
export function wantedBy(call: Ask, member: Member): Wanted {
  const { world, data } = call
  if (!isTrue(data.isCart) && data.productId) {
    const found = productOf(world, data.productId) ?? refuse(255, '商品不存在或已下架')
    const number = Math.max(1, Math.floor(Number(data.number)) || 1)
    return {
      lines: [{ ...found, number, ...directOffer(world, found.goods, found.product, number, data) }],
      carts: [],
      gone: [],
      short: [],
    }
  }
  const cartType = Number(data.giftBuy) === 1 ? 2 : Number(data.qrCodeId) || Number(data.foodBuy) ? 3 : 1
  const wanted: Wanted = { lines: [], carts: [], gone: [], short: [] }
  for (const cart of cartOf(call, member, cartType).filter((line) => line.isChecked)) {
    const line = toLine(world, cart)
    if (!line) wanted.gone.push(cart)
    else if (line.number > stockFor(member, line.product)) wanted.short.push(cart)
    else {
      wanted.lines.push(line)
      wanted.carts.push(cart)
    }
  }
  return wanted
}

const offersOf = (world: World, { memberId }: Member, heldBy?: Order): Offer[] =>
  world.memberCoupons.flatMap((copy) => {
    const { couponCode, value, useState, orderSn, memberId: owner } = copy
    const coupon = heldCoupon(world, copy)
    const isValid = coupon.effectiveStart <= timeText() && isValidCoupon(coupon)
    const isFree = useState === 1 || (!!heldBy && orderSn === heldBy.parentSn)
    return owner === memberId && isFree && isValid ? [{ code: couponCode, coupon, value }] : []
  })

export interface StoreInfo {
  storeId: unknown
  storeCouponCode?: string
  remark?: string
  invoiceId?: unknown
  /** 2: the invoice lists categories (商品类别) instead of the goods. */
  invoiceContent?: unknown
  redPacketIdList?: unknown[]
}
export const storeInfos = ({ storeInfoList }: Data): StoreInfo[] => (Array.isArray(storeInfoList) ? storeInfoList : [])

/** Returns the red packets that can pay for a line, soonest to expire first. Platform coins come last. */
function packetsFor(world: World, member: Member, line: Line, kind: number): RedPacket[] {
  const own = usablePackets(world, member.memberId)
  if (kind === 2) return own.filter((one) => one.redPacketType === 2 && one.productId === line.product.productId)
  const cash = own.filter((one) => one.redPacketType === 1 && one.storeId === line.goods.storeId)
  return [...cash, ...coinsOf(world, member.memberId)]
}

/** Prices an order with its coupons, points and red packets. */
export function priceWanted({ world, data }: Ask, member: Member, lines: Line[], address?: Address) {
  const kind = Number(data.redPacketType) || 0
  // Deposits and orders paid by red packets have no coupons, points or freight.
  const isPlain = kind > 0 || (lines.some((line) => line.shownPrice) && !data.orderSn)
  // For the payment of a balance (尾款), coupons and points that its order already uses are available again.
  const held = data.orderSn ? world.orders.find((order) => sameId(order.orderSn, data.orderSn)) : undefined
  const storeCoupons = Object.fromEntries(
    storeInfos(data).map((info) => [Number(info.storeId), info.storeCouponCode ?? '']),
  )
  const price = priceOrder(world, lines, isPlain ? [] : offersOf(world, member, held), {
    storeCoupons,
    platformCoupon: data.platformCouponCode,
    auto: isTrue(data.isAutoCheckCoupon),
    integral: isPlain ? 0 : Number(data.integral) || 0,
    memberIntegral: member.integral + (held?.integral ?? 0),
    cityCode: String(address?.cityCode ?? ''),
    noFreight: isPlain || !!data.giftBuy || Number(data.userDeliveryType) === 2,
  })
  if (!kind) return { price, packets: [], isPlain }
  const all = packetsFor(world, member, lines[0], kind)
  const chosen = storeInfos(data)[0]?.redPacketIdList
  const ticked = chosen ? all.filter((one) => chosen.some((id) => sameId(id, one.redPacketId))) : all
  const paid = payWithPackets(price.stores[0], ticked)
  const packets = all.map((packet) => ({ packet, off: paid[ticked.indexOf(packet)] ?? 0 }))
  return { price, packets, isPlain }
}

/** Returns the balance (尾款) of an order with a deposit, as lines to pay for. */
export function balanceLines(world: World, order: Order): Line[] {
  const activity = activityOfOrder(world, order)
  if (!isStaged(activity)) refuse(255, '该订单没有尾款')
  return order.lines.map((line) => {
    const found = productOf(world, line.productId)!
    const { balance, price } = stagePrices(activity, found.product)
    return {
      ...found,
      number: line.productNum,
      price: balance,
      shownPrice: price,
      promotionType: order.orderType,
      promotionId: order.promotionId,
    }
  })
}

/** Returns how many pieces the member has already ordered in an activity. */
export const boughtIn = ({ orders }: World, member: Member, promotionId: number) =>
  orders
    .filter((order) => order.memberId === member.memberId && order.orderState > 0)
    .flatMap((order) => order.lines)
    .filter((line) => line.promotionId === promotionId)
    .reduce((sum, line) => sum + line.productNum, 0)

export interface Complaint {
  /**
   * 1 all goods were withdrawn from sale, 2 some were; 3 all lack stock or exceed the limit, 4 some do; 5 the promotion
   * is over; 6 the pin group (拼团) is closed; 7 the price has changed; 8 these shops cannot be paid together.
   */
  state: number
  stateValue: string
  lines?: { productId: number; buyNum: number }[]
  unMergeStoreList?: string[]
}

/** Returns why a product cannot be bought as the buyer saw it, or undefined if it can. */
function directComplaint(world: World, member: Member, line: Line, data: Data): Complaint | undefined {
  const lines = [{ productId: line.product.productId, buyNum: line.number }]
  if (line.goods.state !== 3) return { state: 1, stateValue: '以下商品已下架', lines }
  const named = activityNamed(world, data)
  if (named && !isRunning(named)) return { state: 5, stateValue: '商品促销信息发生变化', lines }
  const activity = activityOfOrder(world, line)
  if (Number(data.spellTeamId) > 0 && !teamToJoin(activity, data.spellTeamId))
    return { state: 6, stateValue: TEAM_CLOSED, lines }
  const limit = limitIn(activity, line.product.productId)
  if (limit && line.number + boughtIn(world, member, line.promotionId) > limit)
    return { state: 3, stateValue: `每人限购${limit}件`, lines }
  const left = Math.min(stockFor(member, line.product), stockIn(activity, line.product.productId))
  if (line.number > left) return { state: 3, stateValue: '以下商品库存不足', lines }
  if (!data.productPrice || (data.productPeriodList ?? []).length) return
  // Pages may also send another price than the one due: for a pin group (102) its group price, for a special price
  // (106) the product's own price or its seckill price.
  const group = activity ?? named
  const joining = group?.promotionType === 102 ? cents(group.prices[line.product.productId]) : line.price
  const own = named?.promotionType === 106 ? [line.product.productPrice, priceNow(world, line.product)].map(cents) : []
  if (![line.price, joining, ...own].includes(cents(data.productPrice)))
    return { state: 7, stateValue: '以下商品价格有变化', lines }
}

function cartComplaint(
  world: World,
  member: Member,
  { lines, carts, gone, short }: Wanted,
  data: Data,
): Complaint | undefined {
  if (!lines.length && !gone.length && !short.length) return { state: 1, stateValue: '您还没有选中商品' }
  if (gone.length) return { state: lines.length ? 2 : 1, stateValue: '以下商品已失效', lines: gone }
  if (short.length) return { state: lines.length ? 4 : 3, stateValue: '以下商品库存不足', lines: short }
  const unions = carts.filter((cart) => cart.unionStoreId)
  if (unions.length && unions.length < carts.length) {
    const names = [
      ...new Set(
        unions.map((cart) => world.stores.find((store) => store.storeId === cart.unionStoreId)?.storeName ?? ''),
      ),
    ]
    return { state: 8, stateValue: '部分网店不支持合并支付', unMergeStoreList: names, lines: unions }
  }
  // Only the confirmation page sends `isAloneBuy` without `source`. The buyer has already seen prices there.
  const shown = 'isAloneBuy' in data && !data.source ? world.shownPrices.get(member.memberId) : undefined
  const changed = lines.filter(({ product, price }) => shown && (shown[product.productId] ?? price) !== price)
  if (changed.length)
    return {
      state: 7,
      stateValue: '以下商品价格有变化',
      lines: changed.map(({ product, number }) => ({ productId: product.productId, buyNum: number })),
    }
}

export function complaintAbout(call: Ask, member: Member, wanted: Wanted) {
  const { world, data } = call
  const isCart = isTrue(data.isCart) || !data.productId
  return isCart ? cartComplaint(world, member, wanted, data) : directComplaint(world, member, wanted.lines[0], data)
}
