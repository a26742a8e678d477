/*
 * Turns a checkout request into orders, takes the balance of an existing order, and changes an
 * order's address. `submit` and `submitBalance` both price the request again with `priceWanted`
 * and compare the result with the coupons that were asked for. Only then do they write to `world`:
 * `spend` uses up coupons and points, the orders are created or updated, and `openPayment` comes
 * last. The refusals stand before these writes because nothing here rolls a write back.
 */
import { refuse, sameId, type Ask } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import type { Address } from '../address/records'
import { freightTo } from '../goods/goods'
import { makeOrder } from '../order/newOrder'
import { isBalanceOpen, releaseDiscounts } from '../order/orders'
import type { Gift, Order } from '../order/records'
import { openPayment } from '../payment/payment'
import { changePoints } from '../points/log'
import { spendPacket } from '../wallet/packets'
import { forbiddenPlaces } from '../seller/logistics/freight'
import { balanceLines, complaintAbout, priceWanted, storeInfos, wantedBy, type StoreInfo } from './checkout'
import { dueOf, type Line, type OrderPrice } from './pricing'

/**
 * Matching the member as well as the id keeps one member from using another's address. Without a
 * match the result is undefined, which the callers turn into a refusal.
 */
export const addressOf = ({ addresses }: World, { memberId }: Member, addressId: unknown) =>
  addresses.find((one) => one.memberId === memberId && sameId(one.addressId, addressId))

/** Returns the regions around the address that some of the goods are not sent to. */
export const forbiddenAt = (world: World, lines: Pick<Line, 'goods'>[], { addressAll }: Address) =>
  lines
    .flatMap(({ goods }) => forbiddenPlaces(world, goods))
    .filter(
      ({ provinceName, cityName }) =>
        addressAll.startsWith(provinceName) &&
        (cityName === '全部城市' || cityName.split('、').some((city) => addressAll.includes(city))),
    )

/** Refuses the order if a chosen coupon no longer applies. Otherwise the buyer would pay more than shown. */
function checkCoupons({ data }: Ask, { stores, platform }: OrderPrice) {
  // Compares codes instead of testing for any chosen coupon, because `useCoupon` drops a coupon
  // whose discount is 0 and may fall back to another. If the total falls below a coupon's
  // `limitQuota`, `chosen` no longer has the requested code and the order is refused.
  const isLost =
    (data.platformCouponCode && platform.chosen?.code !== data.platformCouponCode) ||
    storeInfos(data).some(({ storeId, storeCouponCode }) => {
      const own = stores.find(({ store }) => sameId(store.storeId, storeId))
      return storeCouponCode && own?.coupons.chosen?.code !== storeCouponCode
    })
  if (isLost) refuse(255, '所选墟券已不可用，请重新选择')
}

/**
 * Uses up the points and coupons of a priced order. Each coupon gets the parent number, since a
 * platform coupon can cover several shops' orders.
 */
function spend(world: World, member: Member, { stores, platform, integral }: OrderPrice, parentSn: string) {
  changePoints(world, member.memberId, -integral, { typeDesc: '下单抵扣', description: `订单${parentSn}使用积分` })
  const used = [platform.chosen, ...stores.map(({ coupons }) => coupons.chosen)].map((offer) => offer?.code)
  for (const coupon of world.memberCoupons) {
    if (used.includes(coupon.couponCode)) Object.assign(coupon, { useState: 2, orderSn: parentSn })
  }
}

function spendPackets(world: World, packets: ReturnType<typeof priceWanted>['packets']) {
  // A packet has `off` 0 if earlier ones had already paid for everything; it stays unspent and is
  // not listed on the order. The others go from cents to yuan, so 350 becomes 3.5.
  const paying = packets.filter(({ off }) => off)
  for (const { packet, off } of paying) spendPacket(world, packet, off / 100)
  return paying.map(({ packet, off }) => ({ redPacketId: packet.redPacketId, amount: off / 100 }))
}

const giftOf = ({ coverPath, blessingNotes }: Ask['data']): Gift => ({
  giftState: 1,
  coverPath: coverPath || '',
  blessingNotes: blessingNotes || '',
  receiveMemberId: 0,
  giveTime: '',
  receiveTime: '',
  exchangeTime: '',
})

/**
 * Returns undefined if no invoice title matches. Otherwise the order gets its own copy, so adding
 * the content leaves the saved title unchanged.
 */
function invoiceOf({ invoices }: World, info?: StoreInfo) {
  const title = invoices.find((one) => sameId(one.invoiceId, info?.invoiceId))
  return title && { ...title, invoiceContent: String(info?.invoiceContent ?? '') }
}

/** Creates one order per shop, with a common `paySn`, and removes the ordered lines from the cart. */
export function submit(call: Ask, member: Member) {
  const { world, data } = call
  if (data.payPwd && data.payPwd !== member.payPwd) refuse(255, '支付密码错误，请重新输入')
  const wanted = wantedBy(call, member)
  const complaint = complaintAbout(call, member, wanted)
  if (complaint) refuse(255, `${complaint.stateValue}，请返回重新结算`)
  const { lines, carts } = wanted
  const isGift = !!data.giftBuy
  const redPacketType = Number(data.redPacketType) || 0
  // Paying with red packets forces type 2, pickup, whatever the request says; otherwise a missing
  // or zero type becomes 1, delivery.
  const userDeliveryType = redPacketType ? 2 : Number(data.userDeliveryType) || 1
  // One line with `isVirtualGoods` 1 is enough to require an address. Gifts, orders with a
  // `qrCodeId` and pickups have none, so the region check below is skipped for them.
  const isSent =
    lines.some(({ goods }) => goods.isVirtualGoods === 1) && !isGift && !data.qrCodeId && userDeliveryType === 1
  const address = isSent ? (addressOf(world, member, data.addressId) ?? refuse(255, '请设置收货地址')) : undefined
  const forbidden = address ? forbiddenAt(world, lines, address) : []
  if (forbidden.length) refuse(267, '部分商品不支持配送到该地区', { forbidProvinceInfo: forbidden })
  // The flag is overridden in a copy of the data, so `checkCoupons` still reads the request as it
  // was sent.
  const { price, packets, isPlain } = priceWanted(
    { world, data: { ...data, isAutoCheckCoupon: 0 } },
    member,
    lines,
    address,
  )
  if (!isPlain) checkCoupons(call, price)

  const serial = world.newSn()
  // Returns before anything is spent, so coupons, points, packets and the cart stay as they were.
  // The counter drops by one per submit until it reaches 0.
  if (world.failingSubmits > 0) {
    world.failingSubmits -= 1
    return openPayment(world, [], { paySn: serial, memberId: member.memberId, dealState: 2 })
  }
  spend(world, member, price, serial)
  const redPackets = spendPackets(world, packets)
  const ratio = Number(world.settings.integral_conversion_ratio)
  const orders = price.stores.map((one) => {
    const info = storeInfos(data).find(({ storeId }) => sameId(storeId, one.store.storeId))
    // A cart line of this shop with `businessType` 2 supplies the live id if the request has none.
    const fromLive = carts.find(({ storeId, businessType }) => storeId === one.store.storeId && businessType === 2)
    // `parentSn` and `paySn` start out equal for all shops; `submitBalance` later replaces only
    // `paySn`. The shop's points are worked back from its deduction in cents: with a ratio of 20,
    // 250 cents are 50 points.
    return makeOrder(world, member, one, {
      liveId: Number(data.liveId ?? fromLive?.businessKey) || undefined,
      parentSn: serial,
      paySn: serial,
      userDeliveryType,
      address,
      redPacketType,
      redPackets,
      integral: Math.round((one.integralOff * ratio) / 100),
      spellTeamId: Number(data.spellTeamId) || 0,
      qrCodeId: Number(data.qrCodeId) || 0,
      orderRemark: info?.remark ?? '',
      invoice: invoiceOf(world, info),
      orderReserveList: data.reserveInfoList ?? [],
      periods: data.productPeriodList ?? [],
      ...(isGift ? { gift: giftOf(data) } : {}),
    })
  })
  world.orders.push(...orders)
  // Compares by reference, so `carts` must hold the very objects that are in `world.carts`.
  world.carts = world.carts.filter((line) => !carts.includes(line))
  return openPayment(world, orders, { dealState: 1 })
}

/** Submits the balance of an order. Closes the unpaid payment of an earlier submit. */
export function submitBalance(call: Ask, member: Member, order: Order) {
  const { world, data } = call
  if (!isBalanceOpen(world, order)) refuse(255, '当前不在尾款支付时间内')
  const isSent = order.userDeliveryType === 1
  const address = isSent ? (addressOf(world, member, data.addressId) ?? refuse(255, '请设置收货地址')) : undefined
  const { price } = priceWanted(
    { world, data: { ...data, isAutoCheckCoupon: 0 } },
    member,
    balanceLines(world, order),
    address,
  )
  checkCoupons(call, price)
  // Must run before `Object.assign` below gives the order a new `paySn`, or the earlier payment
  // would no longer be found.
  for (const payment of world.payments) if (payment.paySn === order.paySn && !payment.paid) payment.closed = true
  releaseDiscounts(world, order)
  spend(world, member, price, order.parentSn)
  const [own] = price.stores
  const info = storeInfos(data)[0]
  // Converts cents to yuan. `goodsAmount` uses the full price and `actualPayment` only what is due
  // now: with a `shownPrice` of 12000 and 2 pieces, `goodsAmount` is 240 even if the balance is
  // less.
  Object.assign(order, {
    paySn: world.newSn(),
    address,
    integral: price.integral,
    expressFee: isSent ? own.expressFee / 100 : 0,
    goodsAmount: ((own.lines[0].shownPrice ?? 0) * own.lines[0].number) / 100,
    storeVoucherAmount: own.coupons.off / 100,
    platformVoucherAmount: own.platformOff / 100,
    integralCashAmount: own.integralOff / 100,
    actualPayment: dueOf(own, isSent) / 100,
    invoice: invoiceOf(world, info),
    orderRemark: info?.remark ?? order.orderRemark,
  })
  return openPayment(world, [order], { dealState: 1 })
}

/** Changes the address of an order that was not sent yet. Refuses an address with a different freight. */
export function changeAddress(world: World, order: Order, address: Address) {
  if (![10, 20].includes(order.orderState)) refuse(255, '订单已发货，无法修改地址')
  if (order.userDeliveryType === 2) refuse(255, '到店自提的订单没有收货地址')
  const goods = order.lines
    .flatMap((line) => world.goods.filter((one) => one.goodsId === line.goodsId))
    .map((one) => ({ goods: one }))
  if (forbiddenAt(world, goods, address).length) refuse(255, '部分商品不支持配送到该地区')
  const freight = (to?: Address) => freightTo(world, goods[0].goods, String(to?.cityCode ?? ''))
  // An order without a freight charge skips the comparison and may move to any region that the
  // goods are sent to.
  if (order.expressFee && freight(address) !== freight(order.address)) refuse(255, '新地址的运费不同，请重新下单')
  order.address = address
}
