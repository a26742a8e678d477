/*
 * Turns a calculated price into one shop's unpaid order and takes the goods from the stock.
 * `newOrder` looks up products, member and address, prices the lines and hands the result to
 * `makeOrder`, which builds the record, sets the payment deadline, writes the first log entry and
 * calls `moveStock`. Neither function adds the order to `world.orders`; that is left to the
 * caller. Cancelling and refunding call `moveStock` again with the opposite sign.
 */
import { cents, DAY, MINUTE, timeOf, timeText } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { dueOf, FULL_REDUCTION, priceOrder, soldFor, type StorePrice } from '../checkout/pricing'
import { productOf } from '../goods/find'
import { priceNow } from '../goods/goods'
import { activityOfOrder } from '../promotion/stages'
import { stage, type Order } from './records'

/**
 * Prices are calculated in cents but orders store yuan, so 1250 becomes 12.5.
 */
const yuan = (amount: number) => amount / 100

/** Time to pay in milliseconds, by `orderType`. All other orders have a day. */
const PAY_WINDOW: Record<number, number> = { 102: 30 * MINUTE, 103: 30 * MINUTE, 104: 15 * MINUTE, 105: 30 * MINUTE }

export const addLog = (order: Order, orderStateLog: number, logContent: string, logTime = timeText()) =>
  order.orderLogs.push({ orderStateLog, logContent, logTime })

/** Takes an order's goods from the stock (`sign` -1) or gives them back (`sign` 1). */
export function moveStock(world: World, { lines }: Order, sign: 1 | -1) {
  for (const line of lines) {
    const found = productOf(world, line.productId)
    if (found) found.product.productStock += sign * line.productNum
    // An activity has its own stock per product, which moves along with the general one: buying 2
    // lowers both by 2. The lookup uses the line, because a cart may mix activities.
    const stocks = activityOfOrder(world, line)?.stocks
    if (stocks) stocks[line.productId] += sign * line.productNum
  }
}

/**
 * A full reduction has a promotion type too but doesn't count as an activity, so lines and orders
 * keep `promotionId` 0 for it.
 */
const isActivity = ({ promotionType }: { promotionType: number }) =>
  promotionType > 0 && promotionType !== FULL_REDUCTION

/** Makes one shop's unpaid order from its calculated price, and takes the goods from the stock. */
export function makeOrder(world: World, member: Member, price: StorePrice, more: Partial<Order> = {}): Order {
  const { store, lines, coupons } = price
  // Fields of the whole order, such as `isVirtualGoods` and `orderSubState`, come from the first
  // line, so `lines` must not be empty.
  const [{ goods, promotionType, promotionId }] = lines
  // A cart may mix activities: only an order with a single product belongs to an activity.
  const isOfActivity = lines.length === 1 && isActivity(lines[0])
  const serial = world.newSn()
  const delivery = more.userDeliveryType ?? 1
  // Free gifts become normal lines with number 1 and price 0, so they leave the stock as well.
  // `gifts.includes(line)` below recognises them by identity, so these same objects must reach
  // that mapping.
  const gifts: typeof lines = price.gifts.map((gift) => ({
    ...gift,
    number: 1,
    price: 0,
    left: 0,
    promotionType: 0,
    promotionId: 0,
  }))
  // `more` is spread last and overrides these defaults. Only `cancelTime` is set again afterwards.
  const order: Order = {
    orderSn: world.newSn(),
    parentSn: serial,
    paySn: serial,
    memberId: member.memberId,
    storeId: store.storeId,
    orderState: 10,
    orderSubState: promotionType === 103 || promotionType === 105 ? stage.DEPOSIT_DUE : 0,
    orderType: isOfActivity ? promotionType : 0,
    promotionId: isOfActivity ? promotionId : 0,
    evaluateState: 1,
    isVirtualGoods: goods.isVirtualGoods,
    giftOrderType: more.gift ? 2 : 1,
    userDeliveryType: delivery,
    confirmed: false,
    deleted: false,
    lines: [...lines, ...gifts].map((line) => ({
      orderProductId: world.newId(),
      goodsId: line.goods.goodsId,
      productId: line.product.productId,
      goodsName: line.goods.goodsName,
      productImage: line.product.productImage,
      specValues: line.product.specValues,
      productShowPrice: yuan(line.shownPrice ?? line.price),
      productNum: line.number,
      isGift: gifts.includes(line) ? 1 : 0,
      promotionId: isActivity(line) ? line.promotionId : 0,
      commented: false,
      paidAmount: yuan(line.left),
    })),
    goodsAmount: yuan(soldFor(lines)),
    expressFee: delivery === 1 ? yuan(price.expressFee) : 0,
    fullDiscountAmount: yuan(price.fullOff),
    storeVoucherAmount: yuan(coupons.off),
    platformVoucherAmount: yuan(price.platformOff),
    integralCashAmount: yuan(price.integralOff),
    lotteryAmount: yuan(price.packetOff),
    platformCoinAmount: yuan(price.coinOff),
    redPacketType: 0,
    redPackets: [],
    deposit: 0,
    actualPayment: yuan(dueOf(price, delivery === 1)),
    integral: 0,
    spellTeamId: 0,
    qrCodeId: 0,
    orderReserveList: [],
    periods: [],
    createTime: timeText(),
    cancelTime: '',
    payTime: '',
    deliverTime: '',
    autoReceiveTime: '',
    receiveTime: '',
    delayDays: 0,
    paymentName: '',
    tradeSn: '',
    orderRemark: '',
    refuseReason: '',
    orderLogs: [],
    ...more,
  }
  // Counts from `createTime` and `orderType` as they stand after `more` was applied. An order of
  // type 104 made at 10:00 is due at 10:15, one of type 0 at 10:00 the next day.
  order.cancelTime = timeText(timeOf(order.createTime) + (PAY_WINDOW[order.orderType] ?? DAY))
  addLog(order, 10, '提交订单', order.createTime)
  moveStock(world, order, -1)
  return order
}

/** Makes one shop's order at ordinary prices, for seeds. The caller adds it to `world.orders`. */
export function newOrder(
  world: World,
  memberId: number,
  products: [productId: number, productNum: number][],
  more: Partial<Order> = {},
) {
  const lines = products.map(([productId, number]) => {
    // An unknown product id throws on the next line, where `found.product` is read.
    const found = productOf(world, productId)!
    return { ...found, number, price: cents(priceNow(world, found.product)), promotionType: 0, promotionId: 0 }
  })
  // Only a default address is used; a member without one gets an order without an address.
  const address = world.addresses.find((one) => one.memberId === memberId && one.isDefault)
  const member = world.members.find((one) => one.memberId === memberId)!
  // Takes the first shop's price only, so the products should all come from one shop. An explicit
  // `address: undefined` in `more` replaces the default address.
  return makeOrder(world, member, priceOrder(world, lines).stores[0], { address, ...more })
}
