/*
 * Fills the demonstration shop with buyers, a year of orders and a list of messages. Orders are
 * not written out as finished records: `makeTrade` takes each one through the same payment,
 * shipping and receipt functions that live orders use, with times in the past. Buyers are tied to
 * orders by position, as `makeBuyers` and `makeTrade` both count member ids from 1901.
 */
import { HOUR, MINUTE, timeText } from '../../../core'
import type { World } from '../../../world'
import { seededMember } from '../../account/seed'
import type { Link } from '../../notice/records'
import { moveStock, newOrder } from '../../order/newOrder'
import { cancelOrder, receiveOrder, shipOrder } from '../../order/orders'
import { openPayment, settle } from '../../payment/payment'
import { tellSeller } from '../messages/tell'
import { BILL_TO_CONFIRM, billNumber } from '../money/records'

/** The demonstration member's shop. */
export const SHOP = 113

const BUYERS = ['杭州的周姐', '爱喝茶的老吴', '小满妈妈', '阿亮']
export const makeBuyers = () =>
  BUYERS.map((name, at) => seededMember(1901 + at, `1370000190${at + 1}`, name, at % 2 ? 'man-mint' : 'woman-rose'))

/** Seeded orders: how many hours ago, and the state they have reached. */
const ORDERS = [
  [0.1, 10],
  [0.2, 20],
  [7, 20],
  [30, 30],
  [60, 0],
  [130, 40],
  [200, 40],
  [420, 50],
  [650, 40],
  [1500, 40],
  [3600, 40],
  [8000, 40],
]

/** Adds a year's orders of other members. Stock and sales stay as they were. */
export function makeTrade(world: World) {
  // At least one goods must pass this filter, since the loop picks by remainder and an empty list
  // would yield `undefined`.
  const goods = world.goods.filter((one) => one.storeId === SHOP && one.isVirtualGoods === 1 && one.state === 3)
  ORDERS.forEach(([hoursAgo, state], at) => {
    // Later steps are dated from this moment, so an entry must be old enough for its state. State
    // 40 needs at least 70 hours: the order made 130 hours ago is received 60 hours ago.
    const made = Date.now() - hoursAgo * HOUR
    const one = goods[at % goods.length]
    const { sales } = one
    // Buyers, goods and quantities rotate with the position. Entry 7 goes to buyer 3, member 1904,
    // with 1 + 7 % 3 = 2 pieces.
    const buyer = at % BUYERS.length
    const memberId = 1901 + buyer
    const address = { ...world.addresses[0], memberId, memberName: BUYERS[buyer], telMobile: `1370000${memberId}` }
    const order = newOrder(world, memberId, [[one.products[0].productId, 1 + (at % 3)]], {
      createTime: timeText(made),
      address,
    })
    world.orders.push(order)
    const payment = openPayment(world, [order])
    // The steps build on each other, so a state of 40 passes through payment and shipping first.
    // States 10 and 0 keep an unsettled payment.
    if (state >= 20) settle(world, payment, 'wx', made + MINUTE)
    if (state >= 30) shipOrder(world, order, made + 20 * HOUR)
    if (state >= 40) receiveOrder(world, order, made + 70 * HOUR)
    // No step leads beyond receipt here, so a higher state is set directly.
    if (state > 40) order.orderState = state
    if (state) moveStock(world, order, 1)
    else cancelOrder(world, order, '拍错了', made + HOUR)
    one.sales = sales
  })
}

const MESSAGES: [text: string, link: Link][] = [
  ['您提交的商品已通过审核。', { type: 'goods_audit_news' }],
  ['上期结算账单已生成，请核对后确认。', { type: 'bill_news', ...billNumber(SHOP, BILL_TO_CONFIRM) }],
  ['年货节开始报名了，欢迎带上您的特产参加。', { type: 'seller_promotion_news' }],
  ['有商品因描述不实被下架，请修改后重新提交。', { type: 'goods_violation_news' }],
  ['有商品库存不足，请及时补货。', { type: 'goods_news' }],
  ['您报名活动的商品已通过审核。', { type: 'promotion_goods_aduit_reminder' }],
  ['又有3位会员关注了您的网店。', { type: 'seller_member_focus_news' }],
  ['本周网店访客比上周多了两成。', { type: 'seller_index_news' }],
  ['您的食品经营许可证已通过复核。', { type: 'aptitude_news' }],
  ['请核对网店的联系方式，方便买家找到您。', { type: 'seller_system_news' }],
  // The app has no page for this type, so it opens the list of messages.
  ['春节期间部分快递停运，请提前安排发货。', { type: 'holiday_news' }],
]

/**
 * Ages run 3, 12, 21, 30 hours and so on, which leaves the first three messages unread. The loop
 * covers the messages of other shops too.
 */
export function makeMessages(world: World) {
  MESSAGES.forEach(([text, link], at) => tellSeller(world, SHOP, text, link, Date.now() - (3 + at * 9) * HOUR))
  const dayAgo = timeText(Date.now() - 24 * HOUR)
  for (const message of world.sellerMessages) if (message.msgSendTime < dayAgo) message.msgState = 1
}
