/*
 * Builds the response objects for the order list, the order page and gifts from the stored orders.
 * `orderRow` and `orderDetail` both start from `common`, which supplies the state text, shop and
 * gift fields, and then add their own amounts and lines. `orderDetail` is not exported: other
 * modules reach it through `detailFor`, which adapts the result to the member who is looking.
 * Records hold yuan, while `sumsOf` and `stageRecord` work in cents and `yuan()` makes the text.
 * Objects are put together by spreading, so a later field replaces an earlier one of the same
 * name.
 */
import { cents, timeOf, yuan } from '../../core'
import type { World } from '../../world'
import { placesOfOrder } from '../cashback/queue'
import { inCustody } from '../afterSale/steps'
import { isRefundable, lineAfterSale } from '../afterSale/views'
import { pickupPoint } from '../checkout/confirm'
import { goodsOf, productOf, storeOf } from '../goods/find'
import { refundRuleText, secondsUntil } from '../goods/goods'
import { pickupOf, routeOf } from '../logistics/logistics'
import { activityOfOrder, balanceWindow, isStaged, stagePrices } from '../promotion/stages'
import { freightOf, giftStateOf } from './gifts'
import { isBalanceOpen, openTeam } from './orders'
import { GROUP_BUY, stage, type Order, type OrderLine } from './records'

/** The amounts of an order's record are in yuan; `yuan()` takes cents. */
const amountText = (amount: number) => yuan(cents(amount))
/**
 * Counts between two stored times, whatever the time is now: from 10:00:00 to 10:30:00 gives 1800.
 */
const seconds = (from: string, to: string) => Math.round((timeOf(to) - timeOf(from)) / 1000)

/**
 * Used only while the order is paid (20); in any other state `common` shows the text of the order
 * itself.
 */
const GIFT_STATES = { 1: '待赠送', 2: '待领取', 3: '待兑换', 4: '待付运费', 5: '待发货' }
export const TYPES: Record<number, string> = {
  102: '拼团订单',
  103: '预售订单',
  104: '秒杀订单',
  105: '阶梯团订单',
  602: '排队免单订单',
  603: '红包订单',
}
const COLOURS: Record<number, string> = {
  0: '#6f6f6f',
  10: '#da1212',
  20: '#bf4900',
  30: '#bf4900',
  40: '#0b7d46',
  50: '#6f6f6f',
  60: '#da1212',
}

/** Whether a paid booking (预约) still has to be accepted by its shop. */
export const awaitsShop = ({ isVirtualGoods, orderState, confirmed }: Order) =>
  isVirtualGoods === 5 && orderState === 20 && !confirmed

/**
 * The order of the checks matters in state 20: a pin group that is still open says so before the
 * kind of goods is looked at. The default case covers both ends of an order, 0 as cancelled and
 * other states, such as 50, as closed.
 */
export function stateText(world: World, order: Order) {
  switch (order.orderState) {
    case 10:
      // Both stages of a presale or ladder group have `orderState` 10, so only `orderSubState`
      // tells a due deposit from a due balance.
      return isStaged(activityOfOrder(world, order)) ? (owesBalance(order) ? '待付尾款' : '待付定金') : '待付款'
    case 20:
      if (openTeam(world, order)) return '待成团'
      return order.isVirtualGoods !== 5 ? '待发货' : order.confirmed ? '待使用' : '待确认'
    case 30:
      return order.userDeliveryType === 2 ? '待自提' : '待收货'
    case 40:
      return order.evaluateState === 3 ? '已完成' : '待评价'
    case 60:
      return '售后中'
    default:
      return order.orderState ? '交易关闭' : '已取消'
  }
}

/**
 * The after-sale fields come last, so they win over a line field of the same name. `detailLine`
 * extends this row for the order page.
 */
const lineRow = (world: World, line: OrderLine, order: Order) => ({
  orderProductId: line.orderProductId,
  goodsId: line.goodsId,
  productId: line.productId,
  goodsName: line.goodsName,
  productImage: line.productImage,
  specValues: line.specValues,
  productShowPrice: amountText(line.productShowPrice),
  productNum: line.productNum,
  isGift: line.isGift,
  ...lineAfterSale(world, order, line),
})

/** Fields that the order list and the order page share. */
function common(world: World, order: Order, origin: string) {
  // The shop must exist, because its name is read below without a check.
  const store = storeOf(world, order.storeId)!
  const {
    orderSn,
    parentSn,
    paySn,
    orderState,
    orderSubState,
    orderType,
    giftOrderType,
    isVirtualGoods,
    evaluateState,
    gift,
  } = order
  // The gift fields are left out entirely for an order without a gift, rather than sent as null.
  return {
    orderSn,
    parentSn,
    paySn,
    orderState,
    orderSubState,
    orderType,
    giftOrderType,
    isVirtualGoods,
    evaluateState,
    orderStateValue: stateText(world, order),
    stateTipColor: COLOURS[orderState],
    storeId: store.storeId,
    storeName: store.storeName,
    isLcgDeliver: Number(inCustody(world)),
    isQrCodeOrder: order.qrCodeId ? 1 : 0,
    showPeriodCode: isVirtualGoods === 5 && orderState === 20 && order.confirmed,
    ...(gift
      ? {
          giftState: giftStateOf(order),
          giftStateValue: orderState === 20 ? GIFT_STATES[gift.giftState] : stateText(world, order),
          orderGiftId: orderSn,
          orderGiftVO: giftRecord(world, order, origin),
        }
      : {}),
  }
}

/**
 * The gift has no id of its own: `orderSn` serves as `orderGiftId`, here and in the share link.
 * `createTime` is encoded because it goes into a query string.
 */
export function giftRecord(world: World, order: Order, origin: string) {
  const { gift, orderSn, createTime, memberId, lines } = order
  if (!gift) return null
  // Either member may not be found, for example the receiver before a friend has opened the gift;
  // the names and pictures are then undefined.
  const [giver, receiver] = [memberId, gift.receiveMemberId].map((id) =>
    world.members.find((one) => one.memberId === id),
  )
  // Without a chosen cover, the picture of the first product is used.
  const cover = gift.coverPath || lines[0].productImage
  return {
    orderGiftId: orderSn,
    giftState: giftStateOf(order),
    createTime,
    coverPath: cover,
    coverPathValue: cover,
    coverPathValueFullSize: cover,
    blessingNotes: gift.blessingNotes,
    shareLink: `${origin}/gift/openGift?orderGiftId=${orderSn}&createTime=${encodeURIComponent(createTime)}`,
    memberName: giver?.memberNickName,
    memberLogo: giver?.memberAvatar,
    receiveMemberName: receiver?.memberNickName,
    receiveMemberLogo: receiver?.memberAvatar,
    giveTime: gift.giveTime,
    receiveTime: gift.receiveTime,
    exchangeTime: gift.exchangeTime,
  }
}

const owesBalance = ({ orderSubState }: Order) => orderSubState === stage.BALANCE_DUE

/** Returns an order's total in cents, including a paid deposit. */
export const totalOf = (order: Order) => cents(order.actualPayment) + (owesBalance(order) ? cents(order.deposit) : 0)

/** Returns cents: `total` is shown in order lists, `payment` on the order page (paid, or due now). */
function sumsOf(world: World, order: Order) {
  // `actualPayment` is only what is due now, so while a balance is due the paid deposit is not
  // part of it.
  const [deposit, amount] = [cents(order.deposit), cents(order.actualPayment)]
  // An order cancelled before full payment shows its whole value in the list but only the paid
  // deposit on its page. With a deposit of 20 and a balance of 80, `total` is 100 and `payment` is
  // 20. A cancelled order that was fully paid goes on to the code below.
  if (!order.orderState && (owesBalance(order) || !order.payTime)) return { total: totalOf(order), payment: deposit }
  const activity = activityOfOrder(world, order)
  // The balance of a ladder group is unknown until nobody can join any more.
  const isUnknown = owesBalance(order) && activity?.promotionType === 105 && !balanceWindow(activity).isOpen
  // While the balance is unknown, the paid deposit is the only certain amount, so both sums show
  // it.
  const payment = isUnknown ? deposit : amount
  return { total: payment, payment }
}

/** `origin` is the app's address, for links that users share. */
export function orderRow(world: World, order: Order, origin: string) {
  const activity = activityOfOrder(world, order)
  // Stays undefined unless a balance is due, which makes both countdowns in the row 0.
  const balance = owesBalance(order) && isStaged(activity) ? balanceWindow(activity) : undefined
  // `totalMoney` here is the sum to pay or paid, whereas `orderDetail` uses the same name for the
  // goods amount.
  return {
    ...common(world, order, origin),
    goodsNum: order.lines.reduce((sum, line) => sum + line.productNum, 0),
    totalMoney: yuan(sumsOf(world, order).total),
    depositRemainTime: balance && order.orderType === 105 ? balance.startsIn : 0,
    remainEndTime: balance?.endsIn ?? 0,
    isRefundDeposit: activity?.promotionType === 105 ? activity.isRefundDeposit : 0,
    deliverTime: activity?.promotionType === 103 ? activity.deliverTime : order.deliverTime,
    orderProductListVOList: order.lines.map((line) => lineRow(world, line, order)),
    childOrdersVOS: null,
  }
}

/** Deposit and balance of a presale or ladder group order, and when the balance can be paid. */
function stageRecord(world: World, order: Order) {
  const activity = activityOfOrder(world, order)
  // Other orders get an empty object, so spreading the result into the page adds nothing.
  if (activity?.promotionType !== 103 && activity?.promotionType !== 105) return {}
  // Only the first line is read, since the stage prices are worked out for a single product.
  const [{ productId, productNum }] = order.lines
  const { deposit, expand, balance } = stagePrices(activity, productOf(world, productId)!.product)
  // Stage prices are cents for one piece: 2000 for 3 pieces becomes 60 yuan.
  const all = (amount: number) => yuan(amount * productNum)
  const { startsIn, endsIn, isOpen } = balanceWindow(activity)
  const payment = cents(order.actualPayment)
  // Before the deposit is paid, the balance comes from the activity's prices; once it is due,
  // `actualPayment` is exactly that balance.
  const dueAt = { [stage.DEPOSIT_DUE]: balance * productNum, [stage.BALANCE_DUE]: payment }
  // After full payment `actualPayment` covers both stages, so the deposit is taken off: 100 paid
  // with a deposit of 20 leaves a balance of 80.
  const due = dueAt[order.orderSubState] ?? payment - cents(order.deposit)
  // A ladder group's balance is sent only when it can be paid, because people who join until then
  // can still change it. A presale's balance is fixed from the start.
  const isKnown = activity.promotionType === 103 || isOpen
  const common = {
    orderSubState: order.orderSubState,
    ...(isKnown && { remainAmount: all(balance), needRemainAmount: yuan(due) }),
    remainEndTime: endsIn,
  }
  if (activity.promotionType === 105) {
    return {
      ladderGroupDetailInfo: {
        ...common,
        advanceDeposit: all(deposit),
        needAdvanceDeposit: all(deposit),
        depositRemainTime: startsIn,
        isRefundDeposit: activity.isRefundDeposit,
      },
    }
  }
  // `firstExpand` is filled only if the deposit counts for more than was paid, such as 20 paid
  // that takes 30 off.
  return {
    presellInfo: {
      ...common,
      isAllPay: activity.type === 2 ? 1 : 0,
      depositAmount: all(deposit),
      firstExpand: expand > deposit ? all(expand) : '',
      needDepositAmount: all(deposit),
      isStartRemainPay: isBalanceOpen(world, order),
      remainStartTime: activity.remainStartTime.slice(0, 16),
      deliverTime: activity.deliverTime,
    },
  }
}

function periodRecord(world: World, { periods, lines, goodsAmount }: Order) {
  // `map` makes a new array, so sorting leaves the order's own `periods` untouched. The first and
  // last dates then give the range, and a single day is both its start and its end.
  const days = periods.map((one) => one.useDate).sort()
  if (!days.length) return {}
  const range = { useDateStart: days[0], useDateEnd: days[days.length - 1] }
  return {
    productPeriodInfo: {
      ...range,
      totalPeriodPrice: amountText(goodsAmount),
      refundRule: refundRuleText(goodsOf(world, lines[0].goodsId)),
    },
    productPeriodRecordList: [
      { ...range, roomCount: lines[0].productNum, periodPrice: amountText(lines[0].productShowPrice) },
    ],
  }
}

/**
 * Leaves out the names of amounts that are zero, so the page receives only the deductions that
 * were really used.
 */
const nonZero = (amounts: Record<string, number>) =>
  Object.fromEntries(
    Object.entries(amounts)
      .filter(([, amount]) => amount > 0)
      .map(([name, amount]) => [name, amountText(amount)]),
  )

function detailLine(world: World, line: OrderLine, order: Order) {
  // The goods may be gone while the order remains, hence the optional reads below. The shop's own
  // entry on returns comes before the label, and without goods the result is 0.
  const goods = world.goods.find((one) => one.goodsId === line.goodsId)
  const place = pickupOf(order, line.orderProductId)
  // The pickup place recorded for this line is spread after the shop's general pickup point and so
  // replaces it.
  return {
    ...lineRow(world, line, order),
    ...(isRefundable(order) && { afterSaleService: 1, useState: 2 }),
    isSupportSevenDayReturn: Number(
      goods?.entered?.isSupportSevenDayReturn ??
        !!goods?.serviceLabels.some((label) => label.labelName === '七天无理由'),
    ),
    ...pickupPoint(storeOf(world, order.storeId)!, goods),
    ...(place && {
      deliveryPhone: place.deliveryPhone,
      deliveryAreaInfo: place.deliveryAreaInfo,
      deliveryAddress: place.deliveryAddress,
    }),
  }
}

function orderDetail(world: World, order: Order, origin: string) {
  const { address, createTime, cancelTime, invoice } = order
  const store = storeOf(world, order.storeId)!
  return {
    ...common(world, order, origin),
    childOrdersVOS: [
      {
        orderSn: order.orderSn,
        storeId: store.storeId,
        storeName: store.storeName,
        storeLogo: store.storeLogo,
        servicePhone: store.servicePhone,
        unionStoreId: 0,
        orderProductListVOList: order.lines.map((line) => detailLine(world, line, order)),
      },
    ],
    createTime,
    // Seconds to pay: pin groups count from the order's creation, all other orders from now.
    remainTime: order.orderType === GROUP_BUY ? seconds(createTime, cancelTime) : secondsUntil(cancelTime),
    cancelTime: order.orderState === 10 ? cancelTime : '',
    autoReceiveTime: order.autoReceiveTime,
    deliverTime: order.deliverTime,
    delayDays: order.delayDays || null,
    receiverName: address?.memberName,
    receiverMobile: address?.telMobile,
    receiverAreaInfo: address?.addressAll,
    receiverAddress: address?.detailAddress,
    totalMoney: amountText(order.goodsAmount),
    // The balance due already contains this discount.
    fullDiscountAmount: amountText(order.orderState === 10 && owesBalance(order) ? 0 : order.fullDiscountAmount),
    totalExpress: amountText(order.expressFee),
    actualPayment: yuan(sumsOf(world, order).payment),
    ...nonZero({
      platformVoucherAmount: order.platformVoucherAmount,
      storeVoucherAmount: order.storeVoucherAmount,
      platformCoinAmount: order.platformCoinAmount,
      lotteryAmount: order.lotteryAmount,
      orderCashbackAmount: order.cashbackPaid ?? 0,
      integralCashAmount: order.integralCashAmount,
    }),
    redPacketType: order.redPacketType || null,
    userDeliveryType: order.userDeliveryType,
    orderTypeValue: TYPES[order.orderType] ?? '普通订单',
    giftOrderTypeValue: order.gift ? '礼品订单' : '',
    qrCodeName: order.qrCodeId ? `${order.qrCodeId}号桌` : '',
    invoice: invoice ? { invoiceTitle: invoice.invoiceTitle ?? '', invoiceContent: invoice.invoiceContent } : null,
    tradeSn: order.tradeSn,
    orderRemark: order.orderRemark,
    paymentName: order.paymentName,
    refuseReason: order.refuseReason,
    refuseRemark: '',
    routeList: routeOf(order),
    orderLogs: order.orderLogs,
    orderReserveList: order.orderReserveList,
    cashbackOrderList: placesOfOrder(world, order),
    ...stageRecord(world, order),
    ...periodRecord(world, order),
  }
}

/** Hides a gift's payment from its receiver. The app itself hides the address when `showAddress` is 0. */
export function detailFor(world: World, order: Order, origin: string, memberId: number) {
  const detail = orderDetail(world, order, origin)
  if (!order.gift) return detail
  // Freight that is still unpaid is not in `actualPayment` yet; `settle` adds it there when the
  // payment arrives. With 50 paid and freight of 8, the giver sees 58.
  const due = giftStateOf(order) === 4 ? freightOf(world, order) : 0
  const seen = {
    ...detail,
    showAddress: Number(!order.gift.hidesAddress),
    totalExpress: amountText(due || order.expressFee),
  }
  if (order.memberId === memberId) return { ...seen, orderTotalMoney: amountText(order.actualPayment + due) }
  // Finds the payment fields by name, so a new amount is hidden from the receiver only if its name
  // ends in `Amount` or it is listed here or below.
  const payment = Object.keys(seen).filter((key) =>
    /Amount$|^(presellInfo|ladderGroupDetailInfo|cashbackOrderList)$/.test(key),
  )
  // The overrides must follow `seen` to take effect. Logs are copied before the amount is cut from
  // their text, which keeps the stored order intact for the giver.
  return {
    ...seen,
    ...Object.fromEntries(payment.map((key) => [key, undefined])),
    ...{ paySn: '', tradeSn: '', paymentName: '', orderRemark: '', totalMoney: '', actualPayment: '' },
    orderLogs: order.orderLogs.map((log) => ({ ...log, logContent: log.logContent.replace(/¥[\d.]+/, '') })),
  }
}
