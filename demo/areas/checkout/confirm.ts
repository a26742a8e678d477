/*
 * Shapes the answer for the order confirmation page from prices that `priceWanted` has worked out.
 * `confirmRecord` drives it: it makes one group per shop, attaches red packets to the first group,
 * and merges in deposit, reservation and stay details where they apply. Prices of lines and
 * discounts are in cents until `yuan` formats them, while amounts of products, packets and
 * activities are in yuan and are multiplied by 100 first.
 */
import { yuan, type Ask } from '../../core'
import type { Member } from '../account/records'
import type { Address } from '../address/records'
import { storeOf } from '../goods/find'
import { reserveInfoOf, secondsUntil } from '../goods/goods'
import type { Goods } from '../goods/records'
import type { Order } from '../order/records'
import { activityOfOrder, isStaged, stagePrices } from '../promotion/stages'
import type { Store } from '../shop/records'
import { windowText } from '../wallet/packets'
import { priceWanted } from './checkout'
import { dueOfAll, type Line, type Offer, type StorePrice } from './pricing'

/**
 * Each contact field falls back to the shop on its own, and only if it is null or undefined: an
 * empty text entered for the goods is kept. The coordinates always come from the shop.
 */
export const pickupPoint = (store: Store, goods?: Goods) => ({
  deliveryAddress: goods?.entered?.deliveryAddress ?? store.address,
  deliveryPhone: goods?.entered?.deliveryPhone ?? store.servicePhone,
  deliveryAreaInfo: goods?.entered?.deliveryAreaInfo ?? store.areaInfo,
  latitude: store.lat,
  longitude: store.lng,
})

/**
 * `value` is the coupon's nominal value, while `off` is what it takes off this order in cents.
 * Without a chosen coupon, no row is checked.
 */
const couponRow = ({ code, coupon, value, off }: Offer & { off: number }, chosen?: Offer) => ({
  couponCode: code,
  checked: code === chosen?.code,
  discount: yuan(off),
  couponType: coupon.couponType,
  value,
  content: coupon.limitQuota ? `满${coupon.limitQuota}元可用` : '无门槛',
  couponName: coupon.couponName,
  useTypeValue: { 1: '全部商品可用', 2: '指定商品可用', 3: '指定分类可用' }[coupon.useType],
  useTime: `${coupon.effectiveStart.slice(0, 10)}~${coupon.effectiveEnd.slice(0, 10)}`,
  description: coupon.description,
  limitReceive: coupon.limitReceive,
})

/**
 * For a deposit, `price` is what is due now and `shownPrice` the full price, so the row shows the
 * full price.
 */
const productRow = (line: Line, store: Store) => ({
  productId: line.product.productId,
  goodsId: line.goods.goodsId,
  goodsName: line.goods.goodsName,
  image: line.product.productImage,
  specValues: line.product.specValues,
  buyNum: line.number,
  price: yuan(line.shownPrice ?? line.price),
  promotionId: line.promotionId,
  promotionType: line.promotionType,
  ...pickupPoint(store, line.goods),
})

/**
 * The packet's own amounts are in yuan, but `off` is already in cents. A packet that the buyer
 * ticked but that pays nothing has `off` 0 and appears unchecked. The fields after `...packet`
 * must stay behind it, because they replace some of its values, such as the times cut to dates.
 */
function packetRow(line: Line, { packet, off }: ReturnType<typeof priceWanted>['packets'][number]) {
  const isGoods = packet.redPacketType === 2
  return {
    ...packet,
    redPacketIds: [],
    amount: yuan(packet.amount * 100),
    availableAmount: yuan(packet.availableAmount * 100),
    checked: off > 0,
    selectedAmount: yuan(off),
    remainSeconds: secondsUntil(packet.validEndTime),
    scopeText: packet.redPacketType === 3 ? '全平台可用' : '仅限本店使用',
    applicableProductType: isGoods ? 2 : 1,
    applicableGoodsNames: isGoods ? [line.goods.goodsName] : [],
    usageTimeText: windowText(packet),
    validStartTime: packet.validStartTime.slice(0, 10),
    validEndTime: packet.validEndTime.slice(0, 10),
    ...(isGoods
      ? {
          productImage: line.product.productImage,
          goodsName: line.goods.goodsName,
          specValues: line.product.specValues,
        }
      : {}),
  }
}

function storeGroup(call: Ask, price: StorePrice) {
  const { store, lines, coupons } = price
  const { usable, chosen } = coupons
  const union = call.data.unionStoreId ? storeOf(call.world, call.data.unionStoreId) : undefined
  const shown = usable.map((offer) => ({ isVisit: offer.coupon.isVisit, row: couponRow(offer, chosen) }))
  // A visit coupon is left out of this shop's `totalDiscount`, though `totalAmount` does not
  // change. With a full reduction of 1000 cents and a visit coupon of 500, the discount shown is
  // that of 1000 cents.
  const visitOff = chosen?.coupon.isVisit ? coupons.off : 0
  // The red packet fields start empty here. `confirmRecord` fills them in afterwards, for the
  // first group only.
  return {
    storeId: store.storeId,
    storeName: store.storeName,
    ...(union ? { unionStoreId: union.storeId, unionStoreName: union.storeName } : {}),
    productList: lines.map((line) => productRow(line, store)),
    sendProductList: price.gifts.map(({ goods }) => ({ goodsName: goods.goodsName, num: 1 })),
    goodsAmount: yuan(price.goodsAmount),
    expressFee: yuan(price.expressFee),
    totalDiscount: yuan(price.fullOff + coupons.off - visitOff),
    totalAmount: yuan(price.total),
    availableCouponList: shown.filter((one) => !one.isVisit).map((one) => one.row),
    redPocketCouponList: shown.filter((one) => one.isVisit).map((one) => one.row),
    selectedCouponType: chosen ? (visitOff ? 2 : 1) : 0,
    redPacketList: [] as ReturnType<typeof packetRow>[],
    redPacketMaxQuantity: 0,
  }
}

/** Returns deposit and balance of an order. A presale that is paid in full only gets its type. */
function stageInfo(call: Ask, [line]: Line[], isBalance: boolean) {
  // Only the first line counts, so an order with a deposit is expected to have a single line.
  const activity = activityOfOrder(call.world, line)
  if (activity?.promotionType === 103 && activity.type === 2) return { presellInfo: { type: 2, presellState: 101 } }
  if (!isStaged(activity)) return {}
  const { deposit, expand, price, balance } = stagePrices(activity, line.product)
  const state = isBalance ? 102 : 101
  const all = (amount: number) => yuan(amount * line.number)
  const units = { firstPrice: yuan(deposit), secondPrice: yuan(balance) }
  if (activity.promotionType === 105) {
    // Counts the steps reached, so their order does not matter: with steps at 2, 5 and 10 people
    // and 6 joined, the level is 2.
    const level = activity.rules.filter((rule) => activity.joinedNum >= rule.joinGroupNum).length
    // For a product price of 50 yuan, a group price of 4200 cents and 2 pieces, this is (5000 -
    // 4200) * 2 = 1600 cents.
    const discount = all(line.product.productPrice * 100 - price)
    return {
      ladderGroupInfo: {
        ladderGroupState: state,
        ...units,
        advanceDeposit: all(deposit),
        remainAmount: all(balance),
        ladderLevel: level,
        discount,
      },
    }
  }
  // A deposit can count for more than was paid. If 1000 cents count as 2000, one piece shows an
  // expansion of 2000 and a discount of 1000. If both are equal, the two fields are left out.
  const expanded = expand > deposit ? { firstExpand: all(expand), finalDiscount: all(expand - deposit) } : {}
  const money = { firstMoney: all(deposit), secondMoney: all(balance), ...expanded }
  return {
    presellInfo: {
      type: 1,
      presellState: state,
      ...units,
      ...money,
      remainStartTime: activity.remainStartTime.slice(0, 16),
    },
  }
}

/**
 * The ids depend on the position: goods of type 4 get 40, 41 and so on. Ids of different types
 * stay distinct for up to ten fields.
 */
const reserveFields = (goods: Goods) =>
  reserveInfoOf(goods).map((field, at) => ({ ...field, reserveNameId: goods.isVirtualGoods * 10 + at }))

/** Returns the reservation fields with the values that were entered with the deposit. */
const filledIn = ({ orderReserveList }: Order, goods: Goods) =>
  reserveFields(goods).map((field) => ({
    ...field,
    reserveValue: orderReserveList.find((one) => one.reserveName === field.reserveName)?.reserveValue,
  }))

function periodInfo({ data }: Ask, [line]: Line[]) {
  // The sort compares text, so the days need a form with the year first and padded numbers. The
  // list is copied, which leaves the request as it was.
  const days = [...(data.productPeriodList ?? [])].map((one: { useDate: string }) => one.useDate).sort()
  if (!days.length) return {}
  const range = { useDateStart: days[0], useDateEnd: days[days.length - 1] }
  // The line's price comes from `stayPrice`, which gets the first and last day, so it is
  // multiplied by the rooms and not by the days. At 40000 cents, two rooms cost 80000 for any
  // `dayCount`.
  const total = yuan(line.price * line.number)
  return {
    productPeriodInfo: { ...range, dayCount: days.length, totalPeriodPrice: total },
    productPeriodRecordList: [{ ...range, roomCount: line.number, periodPrice: yuan(line.price) }],
  }
}

/** Returns the data of the order confirmation. The total includes the freight, if any is due now. */
export function confirmRecord(call: Ask, member: Member, lines: Line[], address?: Address, order?: Order) {
  // `lines` must not be empty, since the first line is read without a check. A given `order` means
  // that its balance is being paid.
  const { world, data } = call
  const { price, packets, isPlain } = priceWanted(call, member, lines, address)
  // Goods of one type give that type; a mixed order counts as type 1, which also leaves
  // `reserveNameList` empty.
  const kind = lines.every((line) => line.goods.isVirtualGoods === lines[0].goods.isVirtualGoods)
    ? lines[0].goods.isVirtualGoods
    : 1
  const activity = activityOfOrder(world, lines[0])
  const groups = price.stores.map((one) => storeGroup(call, one))
  // `priceWanted` applies packets to the first shop's price only, so they belong to the first
  // group. The maximum stays 0 unless the request asks for type 2.
  if (packets.length) {
    groups[0].redPacketList = packets.map((one) => ({ ...packetRow(lines[0], one), storeName: groups[0].storeName }))
    if (Number(data.redPacketType) === 2) groups[0].redPacketMaxQuantity = packets.length
  }
  // `totalDiscount` sums full reductions, shop coupons (visit coupons too) and platform discounts,
  // but neither points nor packets. An invoice with VAT needs every goods to allow it; the goods'
  // own setting goes before the shop's.
  return {
    storeGroupList: groups,
    availableCouponList: price.platform.usable.map((offer) => couponRow(offer, price.platform.chosen)),
    totalAmount: yuan(dueOfAll(price)),
    totalDiscount: yuan(price.stores.reduce((sum, one) => sum + one.fullOff + one.coupons.off + one.platformOff, 0)),
    isVatInvoice: price.stores.every(({ store, lines }) =>
      lines.every(({ goods }) => Number(goods.entered?.isVatInvoice ?? store.isOwnStore) === 1),
    ),
    integralList: isPlain ? [] : price.integralList,
    integralScale: Number(world.settings.integral_conversion_ratio),
    // For the payment of a balance (尾款), points that its order already uses are available again.
    memberIntegral: member.integral + (order?.integral ?? 0),
    cashbackAmount: activity?.promotionType === 602 ? yuan(activity.finalAmount * 100) : '0.00',
    cartRecommendGoods: '',
    isVirtualGoods: kind,
    promotionType: lines.length === 1 ? lines[0].promotionType : 0,
    reserveNameList: kind === 1 ? [] : reserveFields(lines[0].goods),
    ...stageInfo(call, lines, !!order),
    ...periodInfo(call, lines),
    ...(order ? { userDeliveryType: order.userDeliveryType, orderReserveList: filledIn(order, lines[0].goods) } : {}),
  }
}
