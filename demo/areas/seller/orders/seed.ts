/*
 * Fills the world with orders and after-sale cases for the seller's order pages. Each order is
 * made by sale, which creates it, opens its payment and then pays, ships, receives or cancels it
 * through the ordinary order functions, with times counted back from now. The small builders
 * supply the optional fields that sale merges into the new order or hands on when shipping. The
 * cases start from sales too, but from older ones: their orders are at least 75 hours old, while
 * the oldest plain order is 56 hours old.
 */
import { HOUR, MINUTE, timeText } from '../../../core'
import type { World } from '../../../world'
import { seedCase } from '../../afterSale/seed'
import type { Play } from '../../afterSale/steps'
import { productOf } from '../../goods/find'
import { moveStock, newOrder } from '../../order/newOrder'
import { cancelOrder, receiveOrder, refundOrder, shipOrder } from '../../order/orders'
import type { Delivery, Order } from '../../order/records'
import { first } from '../../order/seed'
import { openPayment, settle } from '../../payment/payment'
import { codesOf } from '../../address/regions'

/**
 * These are the goods names that first looks up in the world, so the texts have to match the goods
 * there. The constants take them by position.
 */
const [HONEY, WINE, COMB, BERRIES, ROOM, TOUR, MEAL] =
  '山野土蜂蜜 青梅酒 巢蜜 奶油草莓 西坑村小院 蜂场半日游 院里吃饭'.split(' ')

const PLACES = [
  ['周丽', '浙江省杭州市西湖区', '文三路90号A&B座前台'],
  ['吴长根', '浙江省丽水市松阳县西屏街道', '长虹中路17号'],
  ['林小满', '福建省宁德市福鼎市', '太姥大道66号2幢302'],
  ['何亮', '浙江省丽水市松阳县古市镇', '兴隆街5号'],
]

/** Adds an order of one of the shop's regular buyers. Stock and sales stay as they were. */
function sale(world: World, names: string[], hoursAgo: number, state: number, more: Partial<Order> = {}) {
  // The payment follows one minute after this moment, the shipment one hour after and the receipt
  // 40 hours after. An order in state 40 therefore has to be more than 40 hours old, or its
  // receipt would lie in the future.
  const made = Date.now() - hoursAgo * HOUR
  // The age picks the buyer, so the same list gives the same buyers on each start: 9 hours gives 9
  // % 4 = 1, which is member 1902. Changing an age can change the buyer.
  const buyer = Math.floor(hoursAgo) % PLACES.length
  const memberId = 1901 + buyer
  const [memberName, addressAll, detailAddress] = PLACES[buyer]
  const who = { addressId: 0, isDefault: 1, memberId, memberName, telMobile: `1370000${memberId}` }
  // Only delivery type 1, the default, carries an address. The seller's views fall back to the
  // member's nickname and mobile number for the others.
  const address =
    (more.userDeliveryType ?? 1) === 1 ? { ...who, ...codesOf(addressAll), addressAll, detailAddress } : undefined
  // The quantity grows with the position: the first name is bought once, the second twice.
  const products = names.map((name, at): [number, number] => [first(world, name), 1 + at])
  // The delivery is no field for newOrder. It goes to shipOrder below, so it has an effect only
  // from state 30 on.
  const { delivery, ...rest } = more
  const order = newOrder(world, memberId, products, { createTime: timeText(made), address, ...rest })
  world.orders.push(order)
  const payment = openPayment(world, [order])
  if (state >= 20) settle(world, payment, 'wx', made + MINUTE)
  // Takes the sold numbers off the sales count again after the payment, to keep the promise that
  // sales stay as they were.
  if (state >= 20) for (const [id, number] of products) productOf(world, id)!.goods.sales -= number
  if (state >= 30) shipOrder(world, order, made + HOUR, delivery)
  if (state >= 40) receiveOrder(world, order, made + 40 * HOUR)
  // Any state but 0 gets its stock put back here. State 0 is cancelled instead, and state 10
  // simply stays unpaid.
  if (state) moveStock(world, order, 1)
  else cancelOrder(world, order, '不想买了', made + HOUR)
  return order
}

const courier = (world: World, hoursAgo: number, ...statuses: number[]): Delivery => {
  // Counts from the shipment, which sale sets one hour after the order. For an order made 15 hours
  // ago, time(0) is 14 hours ago. The age passed here must therefore be the age passed to sale.
  // The reports follow each other by a quarter of an hour, so the fifth comes one hour after the
  // shipment.
  const time = (hours: number) => timeText(Date.now() - (hoursAgo - 1 - hours) * HOUR)
  return {
    logisticStyle: 'platform',
    expressNumber: `PS${world.newSn()}`,
    name: '陈秋月',
    telPhone: '13800138000',
    telMobile: '13800138000',
    addressAll: '浙江省丽水市松阳县四都乡',
    detailAddress: '西坑村小院',
    expectPickUpTime: time(0.5),
    expectArriveTime: time(2),
    payAmount: '12.00',
    specificationsName: '小件',
    remark: '玻璃瓶，请轻放',
    reports: statuses.map((status, at) => ({ status, time: time(at / 4) })),
  }
}

/**
 * Builds a booking of two consecutive dates, the first being the given number of days ahead:
 * stay(3) covers the days 3 and 4 from now. The dates keep only the first ten characters of the
 * time text.
 */
function stay(days: number): Partial<Order> {
  const periods = [days, days + 1].map((day) => ({
    useDate: timeText(Date.now() + day * 24 * HOUR).slice(0, 10),
    periodPrice: 0,
  }))
  return { userDeliveryType: 2, periods, orderReserveList: [{ reserveName: '入住人', reserveValue: '周丽' }] }
}

const gift = (giftState: 2 | 5, hoursAgo: number): Partial<Order> => {
  // Counts from the order itself, not from the shipment as in courier, so the age must equal that
  // of the order.
  const time = (hours: number) => timeText(Date.now() - (hoursAgo - hours) * HOUR)
  // A gift in state 2 has not been taken yet, so its receive and exchange times stay empty.
  const taken = (hours: number) => (giftState === 5 ? time(hours) : '')
  return {
    gift: {
      giftState,
      coverPath: '/img/cover/honey-pot-cream.svg',
      blessingNotes: '山里的新蜜，给你尝尝。<br>记得用温水冲。',
      receiveMemberId: giftState === 5 ? 1902 : 0,
      giveTime: time(0.1),
      receiveTime: taken(0.3),
      exchangeTime: taken(0.4),
    },
  }
}

const PERSONAL = { titleType: 1, invoiceType: 1, invoiceTitle: '周丽', receiverEmail: 'zhouli@example.com' }
const COMPANY = { ...PERSONAL, titleType: 2, invoiceTitle: '杭州清和茶业有限公司', taxCode: '91330106MA2B0C1D2E' }
/**
 * Extends the company invoice, which itself extends the personal one, so a change to a shared
 * field such as the email reaches all three.
 */
const SPECIAL = {
  ...COMPANY,
  invoiceType: 2,
  registerAddr: '杭州市西湖区龙井路8号',
  registerPhone: '0571-87001234',
  bankName: '建设银行西湖支行',
  bankAccount: '33050161963500001234',
  receiverName: '周丽',
  receiverMobile: '13700001901',
  receiverAddress: '杭州市西湖区文三路90号',
}

function makeOrders(world: World) {
  sale(world, [HONEY, COMB], 1, 20, { orderRemark: '送人的，麻烦包好看些', invoice: PERSONAL })
  sale(world, [BERRIES, WINE], 2, 20, { userDeliveryType: 2 })
  sale(world, [MEAL], 3, 20, { userDeliveryType: 3, qrCodeId: 6 })
  sale(world, [ROOM], 4, 20, stay(3))
  sale(world, [WINE], 5, 10, { storeRemark: '老客，付款后多送一小瓶', liveAuthorMobile: '13800138001' })
  sale(world, [TOUR], 6, 20, {
    userDeliveryType: 2,
    orderReserveList: [{ reserveName: '人数', reserveValue: '2大1小' }],
  })
  sale(world, [ROOM], 8, 20, { ...stay(1), confirmed: true })
  sale(world, [HONEY], 9, 20, gift(2, 9))
  sale(world, [COMB], 10, 20, gift(5, 10))
  sale(world, [BERRIES], 11, 30, { delivery: courier(world, 11, 10) })
  sale(world, [WINE], 13, 30, { delivery: courier(world, 13, 10, 20, 22), invoice: COMPANY })
  sale(world, [BERRIES], 15, 30, { delivery: courier(world, 15, 10, 20, 22, 40, 45) })
  sale(world, [HONEY], 17, 30, { delivery: { logisticStyle: 'seller_self', name: '陈大山', telPhone: '13905780012' } })
  sale(world, [COMB, WINE], 19, 30, { userDeliveryType: 2 })
  sale(world, [HONEY, WINE], 32, 30, { invoice: SPECIAL })
  sale(world, [TOUR], 50, 40, { userDeliveryType: 2 })
  sale(world, [COMB], 54, 0)
  // The sale has already put its stock back. The stock is taken out again before the refund, so
  // that the refunded order holds its stock like an ordinary paid one.
  const full = sale(world, [ROOM], 56, 20, stay(2))
  moveStock(world, full, -1)
  refundOrder(world, full, '当天已满房')
}

const RETURNED: Play[] = ['agree', 'send', 'receive']

function makeCases(world: World) {
  let hoursAgo = 12
  // Each call moves the case three hours further back, starting at 15, and makes its order 60
  // hours older than that. A received order was thus received 20 hours before the case's time.
  // Type 3, refund only, starts from a paid order, and the other types from a received one.
  const add = (name: string, afsType: number, steps: Play[], more: Partial<Order> = {}) => {
    hoursAgo += 3
    const order = sale(world, [name], hoursAgo + 60, afsType === 3 ? 20 : 40, more)
    const { product } = productOf(world, order.lines[0].productId)!
    // The steps of a case may move stock, so the number is remembered after the sale and written
    // back once the case is seeded.
    const { productStock } = product
    seedCase(world, order, afsType, steps, hoursAgo)
    product.productStock = productStock
  }
  // The setting belongs to the whole world, so it is remembered here and restored at the end. The
  // first ten cases run with '0', the last two with '1'.
  const channel = world.settings.pay_channel_type
  world.settings.pay_channel_type = '0'
  add(HONEY, 3, [], { cashbackPaid: 7.8 })
  add(WINE, 1, [])
  // The 81 depends on the position of this call: it is the third, so its case is 12 + 3 × 3 = 21
  // hours old and its order 21 + 60 = 81. Adding a case above it means adjusting the number.
  add(COMB, 1, ['agree', 'send'], gift(5, 81))
  add(HONEY, 1, ['agree'])
  add(BERRIES, 3, ['refuse', 'intervene'])
  add(WINE, 1, RETURNED)
  add(COMB, 1, ['refuse'])
  add(BERRIES, 3, ['agree', 'refund'])
  add(WINE, 1, ['refuse', 'intervene', 'reject'])
  add(HONEY, 1, ['withdraw'])
  world.settings.pay_channel_type = '1'
  add(COMB, 3, ['agree', 'refund'])
  add(WINE, 1, [...RETURNED, 'reject'])
  world.settings.pay_channel_type = channel
}

export function makeDesk(world: World) {
  makeOrders(world)
  makeCases(world)
}
