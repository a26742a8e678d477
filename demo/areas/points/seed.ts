/*
 * Makes the starting data of the points mall in three steps: goods from the ordinary catalogue,
 * past orders that pick from these goods, and payments for the orders still unpaid. Each step
 * reads the result of the one before, so this order must be kept. Special cases are tied to
 * positions in the lists, so adding or removing an entry moves them to another goods or order.
 * Order times count back from the present, which keeps their ages the same at each start.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import type { Goods } from '../goods/records'
import { newPayment } from '../payment/payment'
import { newPointsOrder, paymentFields } from './orders'
import type { PointsGoods, PointsOrder } from './records'
import { RATE } from './points'

/**
 * Upper limit, itself excluded, for the price of a physical goods' first product.
 */
const DEAREST = 100
const SOLD_OUT = 5
const OFF_THE_SHELF = 21

/** Shipped order to which a notice in the message centre links. */
export const LONG_SHIPPED = 'JF1001'

/**
 * The sample answers in `makePointsOrders` fill the first three by position, so their order
 * matters.
 */
const RESERVES = [
  { reserveNameId: 1, reserveName: '联系人', reserveType: 4, isRequired: 1 },
  { reserveNameId: 2, reserveName: '手机号', reserveType: 1, isRequired: 1 },
  { reserveNameId: 3, reserveName: '到场人数', reserveType: 3, isRequired: 1 },
  { reserveNameId: 4, reserveName: '身份证号', reserveType: 2, isRequired: 0 },
  { reserveNameId: 5, reserveName: '邮箱', reserveType: 5, isRequired: 0 },
]

/** Makes a goods of the points mall from an ordinary one. With an odd id it also costs money, else only points. */
function forPoints(goods: Goods, at: number): PointsGoods {
  const { goodsId, categoryId, goodsName, goodsBrief, mainImage, goodsPics, goodsVideo, goodsDetails } = goods
  return {
    ...{ goodsId, categoryId, goodsName, goodsBrief, mainImage, goodsPics, goodsVideo, goodsDetails },
    isVirtualGoods: goods.isVirtualGoods,
    defaultProductId: goods.defaultProductId,
    specs: goods.specs,
    state: at === OFF_THE_SHELF ? 5 : 3,
    sales: 12 + ((goodsId * 7) % 260),
    reserveNameList: goods.isVirtualGoods === 2 ? RESERVES : [],
    products: goods.products.map(
      ({ productId, specValueIds, specValues, productImage, marketPrice, productPrice }, n) => {
        // With an odd goods id, a price of 59 becomes 19.9 in money and 39 × 100 = 3900 points;
        // with an even id it becomes 5900 points. The minimum of 1 below keeps very cheap products
        // at 100 points or more.
        const cashPrice = goodsId % 2 ? Math.floor(productPrice / 3) + 0.9 : 0
        return {
          ...{ productId, specValueIds, specValues, productImage, marketPrice, cashPrice },
          integralPrice: Math.max(1, Math.round(productPrice - cashPrice)) * RATE,
          productStock: at === SOLD_OUT ? 0 : 20 + ((goodsId + n * 17) % 60),
        }
      },
    ),
  }
}

/** Creates the goods of the points mall from cheap physical goods and two virtual ones. */
export function makePointsGoods({ goods }: World) {
  const onSale = goods.filter(({ state }) => state === 3)
  // Virtual goods go last, because `makePointsOrders` takes the last goods for its virtual orders.
  return [
    ...onSale.filter(({ isVirtualGoods, products }) => isVirtualGoods === 1 && products[0].productPrice < DEAREST),
    ...onSale.filter(({ isVirtualGoods }) => isVirtualGoods === 2).slice(0, 2),
  ].map(forPoints)
}

// prettier-ignore
const PAST: [state: number, hoursAgo: number][] = [
  [10, 2], [10, 21.5], [20, 26], [30, 31], [20, 50], [30, 75], [0, 100], [30, 130], [40, 170], [30, 204],
  ...Array.from({ length: 14 }, (_, at): [number, number] => [at % 5 === 3 ? 0 : 40, 300 + at * 97]),
]
/**
 * Positions in `PAST`, counted from 0, as are the two constants below.
 */
const VIRTUAL = [4, 7, 11]
const BY_PERSON = 5
const NOTICED = 9

/** Seeds the demonstration member's past orders. The seeded points balance already takes them into account. */
export function makePointsOrders(world: World): PointsOrder[] {
  const address = world.addresses.find(({ memberId }) => memberId === OWNER)
  const withCash = world.pointsGoods.filter(({ products }) => products[0].cashPrice)
  return PAST.map(([orderState, hoursAgo], at) => {
    // Unpaid and cancelled orders use goods that cost money, so that there is something to pay.
    // With 24 entries in `PAST`, the highest positions read are 26 in `withCash` and 28 in
    // `pointsGoods`; both lists must reach that far.
    const physical = orderState <= 10 ? withCash[at + 3] : world.pointsGoods[at + 6]
    const goods = VIRTUAL.includes(at) ? world.pointsGoods.at(-1)! : physical
    const [product] = goods.products
    // The ages stay within the deadlines: the unpaid order of 21.5 hours has 2.5 hours left, and
    // the oldest shipped one left 200 hours ago, less than 15 days.
    const began = Date.now() - hoursAgo * HOUR
    const order = newPointsOrder(
      world,
      OWNER,
      { goods, product, number: 1, integral: product.integralPrice, cashAmount: product.cashPrice },
      address,
      began,
    )
    // Hours from the order to each later state. A shipped order (30) gets the entries for 20 and
    // 30, an unpaid one gets none, and a cancelled one only its cancellation.
    const steps = orderState
      ? [
          [20, 0.05],
          [30, 4],
          [40, 60],
        ].filter(([state]) => state <= orderState)
      : [[0, 0.5]]
    for (const [state, hours] of steps)
      order.logs.unshift({ orderStateLog: state, logTime: timeText(began + hours * HOUR) })
    // `newPointsOrder` always starts at 10, so the real state is set over it here.
    return {
      ...order,
      orderState,
      orderSn: at === NOTICED ? LONG_SHIPPED : order.orderSn,
      isByPerson: at === BY_PERSON,
      cancelReasonContent: orderState ? '' : '不想买了',
      reserves: goods.reserveNameList.map(({ reserveName }, n) => ({
        reserveName,
        reserveValue: ['陈秋月', '13800138000', '2'][n] ?? '',
      })),
    }
  })
}

export const makePointsPayments = (world: World) =>
  world.pointsOrders
    .filter(({ orderState }) => orderState === 10)
    .map((order) => newPayment(world, [], paymentFields(order)))
