/*
 * Turns stored orders and after-sale cases into the records that the seller's pages read. The list
 * row and the detail share one common head. The detail adds payments, delivery and amounts to it,
 * and a case combines its own record with the payments of its order. The parts are spread into one
 * object, so where two of them name the same field, the later one wins and their order matters.
 */
import type { SellerAfterSale } from '@/api/business/seller/afterSale'
import type { GiftPayments, OrderProduct, SellerOrder, SellerOrderRow } from '@/api/business/seller/orderInfo'
import { cents, timeOf, yuan } from '../../../core'
import type { World } from '../../../world'
import type { AfterSale } from '../../afterSale/records'
import { orderOfCase } from '../../afterSale/steps'
import { caseRecord } from '../../afterSale/views'
import { pickupPoint } from '../../checkout/confirm'
import { goodsOf, storeOf } from '../../goods/find'
import { pickupOf, routeOf } from '../../logistics/logistics'
import { openTeam } from '../../order/orders'
import { stage, type Order, type OrderLine } from '../../order/records'
import { giftRecord, totalOf, TYPES } from '../../order/views'
import { METHODS } from '../../payment/payment'
import { activityOfOrder, isStaged } from '../../promotion/stages'

/**
 * Adds in cents, because sums of decimal amounts are not exact: 0.1 and 0.2 become 10 + 20 = 30
 * cents. Without amounts the result is the text for zero.
 */
const money = (...amounts: number[]) => yuan(amounts.reduce((sum, amount) => sum + cents(amount), 0))

/**
 * State 20 is left out because its text depends on the order, as stateText works out.
 */
const STATES: Record<number, string> = { 0: '已取消', 10: '待付款', 30: '待收货', 40: '已完成', 50: '交易关闭' }
const GIFT_STATES = { 1: '待赠送', 2: '待领取', 3: '待兑换', 4: '待付运费', 5: '已兑换' }

/** Returns the state that the shop sees: during an after-sale, the state before it. */
export const stateOf = ({ orderState, stateBefore }: Order) => stateBefore ?? orderState

/**
 * Tests the real state, not the one that stateOf shows, so an order in an after-sale cannot be
 * delivered even while it still reads as waiting for shipment. An order without a gift counts as
 * state 5, and a gift blocks the delivery until it gets there. Whether the order is paid or
 * already shipped is not tested here.
 */
export const mayDeliver = (world: World, order: Order) =>
  order.orderState !== 60 && !openTeam(world, order) && (order.gift?.giftState ?? 5) === 5

/**
 * The member must exist, since the callers read its fields without a check.
 */
export const buyerOf = ({ members }: World, order: Order) =>
  members.find(({ memberId }) => memberId === order.memberId)!

function stateText(world: World, order: Order) {
  // During an after-sale this uses the state before it, so an order that was received still reads
  // 已完成.
  if (stateOf(order) !== 20) return STATES[stateOf(order)]
  // An open team comes first, whatever the kind of goods. After that, only orders with
  // isVirtualGoods 5 distinguish between waiting for confirmation and waiting for use.
  if (openTeam(world, order)) return '待成团'
  return order.isVirtualGoods !== 5 ? '待发货' : order.confirmed ? '待核销' : '待确认'
}

function product(world: World, order: Order, line: OrderLine): OrderProduct {
  const store = storeOf(world, order.storeId)!
  const { orderProductId, productId, goodsId, goodsName, productImage, specValues, productNum } = line
  // The dates sort correctly as text because they are written year first. The first and last form
  // one range for the whole booking, so a single date appears on both sides. Without dates the
  // period list is null, not empty.
  const days = order.periods.map(({ useDate }) => useDate).sort()
  return {
    ...pickupPoint(store, goodsOf(world, goodsId)),
    deliveryProvinceCode: store.provinceCode,
    deliveryCityCode: store.cityCode,
    deliveryAreaCode: store.districtCode,
    deliveryTownCode: store.townCode || '',
    ...pickupOf(order, orderProductId),
    ...{ orderProductId, productId, goodsId, goodsName, productImage, specValues, productNum },
    productShowPrice: money(line.productShowPrice),
    isVirtualGoods: order.isVirtualGoods,
    orderProductPeriodList: days.length
      ? [
          {
            useDateRange: `${days[0]}至${days.at(-1)}`,
            typesNum: productNum,
            productPrice: money(line.productShowPrice),
          },
        ]
      : null,
  }
}

/** Returns the whole price in cents, even while only a deposit is due. */
const amountOf = (world: World, order: Order) =>
  order.orderSubState === stage.DEPOSIT_DUE && isStaged(activityOfOrder(world, order))
    ? cents(order.goodsAmount)
    : totalOf(order)

/**
 * Shows the state before an after-sale as orderState and reports the after-sale itself through
 * lockState. The use state is 0 for ordinary goods, 1 for a booking not yet confirmed and 2 for a
 * confirmed one. Receiver name and mobile number come from the address, or from the buyer if the
 * order has none.
 */
function head(world: World, order: Order) {
  const { address, orderSn, isVirtualGoods, userDeliveryType, liveAuthorMobile } = order
  const buyer = buyerOf(world, order)
  return {
    ...{ orderSn, isVirtualGoods, userDeliveryType, liveAuthorMobile },
    orderState: stateOf(order),
    orderStateValue: stateText(world, order),
    orderTypeValue: TYPES[order.orderType] ?? '普通订单',
    giftOrderTypeValue: order.gift ? '礼品订单' : '非礼品订单',
    storeName: storeOf(world, order.storeId)!.storeName,
    qrCodeName: order.qrCodeId ? `${order.qrCodeId}号桌` : '',
    orderAmount: yuan(amountOf(world, order)),
    useState: isVirtualGoods === 5 ? 1 + Number(order.confirmed) : 0,
    isShowDeliverButton: mayDeliver(world, order),
    lockState: Number(order.orderState === 60),
    receiverName: address?.memberName ?? buyer.memberNickName,
    receiverMobile: address?.telMobile ?? buyer.memberMobile,
    receiverAreaInfo: address?.addressAll,
    receiverAddress: address?.detailAddress ?? '',
    expressNumber: (order.delivery ?? order.booking?.delivery)?.expressNumber ?? '',
  }
}

/**
 * Leaves out payments, delivery details and the separate amounts, which only the detail carries.
 */
export const sellerRow = (world: World, order: Order): SellerOrderRow => ({
  ...head(world, order),
  orderProductListVOList: order.lines.map((line) => product(world, order, line)),
})

function giftPayments(world: World, order: Order): GiftPayments {
  const { gift, giftOrderType } = order
  // An order can have several payments, and one payment can cover several orders, so the link is
  // looked up from the payment's side.
  const payments = world.payments.filter(({ orderSns }) => orderSns.includes(order.orderSn))
  // Keeps the order of the world's payments. For an exchanged gift, the last of these gives
  // payEndTime. The amount still to pay is summed from the payments that are neither paid nor
  // closed, and it is zero if there are none.
  const paid = payments.filter((one) => one.paid)
  return {
    giftOrderType,
    ...(gift && {
      orderGiftVO: { ...giftRecord(world, order, ''), giftStateValue: GIFT_STATES[gift.giftState] },
      payEndTime: gift.giftState === 5 ? paid.at(-1)?.payTime : '',
    }),
    waitPayMoney: money(...payments.filter((one) => !one.paid && !one.closed).map(({ amount }) => amount)),
    orderPayList: paid.map(({ amount, payMethod, payTime, orderSns }) => ({
      payRole: gift ? '送礼人' : '买家',
      // If the payment covers several orders, shows only the amount of this order.
      payAmount: money(orderSns.length > 1 ? order.actualPayment : amount),
      paymentName: METHODS[payMethod]?.payMethodName ?? '',
      callbackTime: payTime,
    })),
  }
}

/**
 * Returns nothing for an order without a delivery, so the fields from head stay as they are. For
 * pick_up_store the receiver fields from head are replaced by the pickup point and the joined
 * address.
 */
function deliveryRecord(order: Order, [first]: OrderProduct[]): Partial<SellerOrder> {
  const { address, delivery } = order
  if (!delivery) return {}
  const { logisticStyle, expressId, name, telPhone, telMobile } = delivery
  // All entries are built before one is chosen, so the first product is needed for each style, not
  // only for pickup.
  const byStyle: Record<string, Partial<SellerOrder>> = {
    logistics: { expressId, deliverType: 0, tracesRemark: routeOf(order)[0]?.remark },
    platform: { orderLogisticsDeliverAddress: delivery },
    seller_self: { deliverName: name, deliverMobile: telPhone },
    pick_up_store: {
      receiverAreaInfo: `${first.deliveryAreaInfo}${first.deliveryAddress}`,
      receiverAddress: address ? address.addressAll + address.detailAddress : '',
    },
    no_need_logistics: { name, telPhone: telMobile },
  }
  // The chosen entry comes last and can replace deliverType: logistics turns the 1 into 0, the
  // others keep it.
  return { logisticStyle, deliverType: 1, ...byStyle[logisticStyle] }
}

/**
 * Puts the whole detail together. The delivery record has to follow head, whose receiver fields it
 * may replace. The remaining time is the full payment period in seconds, from creation to the
 * cancel time, not what is left now: one day gives 86400. The shop's activity amount joins the
 * full discount and the shop voucher, so 5 and 3 give 8. An invoice's own content value replaces
 * the default 1.
 */
export function sellerDetail(world: World, order: Order): SellerOrder {
  const store = storeOf(world, order.storeId)!
  const buyer = buyerOf(world, order)
  // Built before the result because the delivery record and the date range both read its first
  // entry. An order therefore needs at least one line.
  const orderProductList = order.lines.map((line) => product(world, order, line))
  const { orderType, createTime, refuseReason, orderReserveList, paymentName, orderRemark, storeRemark } = order
  return {
    ...head(world, order),
    ...giftPayments(world, order),
    ...deliveryRecord(order, orderProductList),
    ...{ orderType, createTime, refuseReason, orderReserveList, paymentName, orderRemark, storeRemark },
    orderProductList,
    remainTime: (timeOf(order.cancelTime) - timeOf(createTime)) / 1000,
    useDateFormat: orderProductList[0].orderProductPeriodList?.[0].useDateRange,
    helpUnit: store.webStoreType === 3 ? '松阳县供销合作社' : '',
    webStoreType: store.webStoreType,
    qrCodeId: order.qrCodeId || null,
    memberId: buyer.memberId,
    memberName: buyer.memberNickName,
    memberMobile: buyer.memberMobile,
    billEndTime: order.receiveTime,
    invoiceStatus: Number(!!order.invoice),
    invoiceInfo: order.invoice && { invoiceContent: 1, ...order.invoice },
    deliveryPhone: store.servicePhone,
    areaInfo: store.areaInfo,
    companyAddress: store.address,
    goodsAmount: money(order.goodsAmount),
    fullDiscountAmount: money(order.fullDiscountAmount),
    expressFee: money(order.expressFee),
    platformVoucherAmount: money(order.platformVoucherAmount),
    storeVoucherAmount: money(order.storeVoucherAmount),
    integralCashAmount: money(order.integralCashAmount),
    storeActivityAmount: money(order.fullDiscountAmount, order.storeVoucherAmount),
    orderCashbackAmount: money(order.cashbackPaid ?? 0),
    redPacketType: order.redPacketType,
    storeLotteryAmount: money(order.lotteryAmount),
    platformLotteryAmount: money(0),
    platformCoinAmount: money(order.platformCoinAmount),
  }
}

/**
 * The type counts from 1 and the list of texts from 0, so type 3 reads 仅退款. The hint about the
 * trade password appears only in states 305 and 306 and is null otherwise.
 */
export function sellerCase(world: World, one: AfterSale): SellerAfterSale {
  const order = orderOfCase(world, one)
  return {
    ...caseRecord(world, one),
    ...giftPayments(world, order),
    returnTypeValue: ['退货退款', '换货', '仅退款'][one.afsType - 1],
    giftOrderTypeValue: order.gift ? '礼品订单' : '非礼品订单',
    paymentCodeValue: order.paymentName,
    memberName: buyerOf(world, order).memberNickName,
    isPlatformIntervention: Number(one.intervened),
    tradePassTips: [305, 306].includes(one.state)
      ? '该订单由银行存管，平台已处理完毕，请校验交易密码以完成售后。'
      : null,
  }
}
