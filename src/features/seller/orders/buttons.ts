/*
 * Decides which buttons a seller's order shows, in the list and on its own page. The rules are
 * tables of text, action and condition; `offered` derives facts from the order and the shop type
 * and keeps the rows whose condition holds. The order of the rows is therefore the order of the
 * buttons. Rows for handing over and for bookings are shared by both tables, and `offers` reuses
 * the booking rows to check a single action.
 */
import type { OrderHead, OrderProduct } from '@/api/business/seller/orderInfo'
import { UNION_SHOP } from '@/features/seller/shared/shop'

export const kind = { PHYSICAL: 1, VIRTUAL: 2, AT_SHOP: 4, BOOKING: 5 } as const
/** Some values of `orderState` in a seller's order. */
export const state = { CANCELLED: 0, TO_PAY: 10, PAID: 20, SHIPPED: 30, COMPLETED: 40 }
export const PICK_UP = 2
export const DINE_IN = 3

export type BookingAction = 'cancel' | 'accept' | 'verify'
export type Action = BookingAction | 'copy' | 'deliver' | 'track' | 'chatBuyer' | 'chatPlatform'

export const isBooking = ({ isVirtualGoods }: OrderHead) => isVirtualGoods === kind.BOOKING

/**
 * The derived flags come after the spread, so they win over fields of the same name in the order.
 */
const factsOf = (order: OrderHead, webStoreType: number) => ({
  ...order,
  paid: order.orderState === state.PAID,
  shipped: order.orderState === state.SHIPPED,
  physical: order.isVirtualGoods === kind.PHYSICAL,
  virtual: order.isVirtualGoods === kind.VIRTUAL,
  booking: isBooking(order),
  pickup: order.userDeliveryType === PICK_UP,
  union: webStoreType === UNION_SHOP,
})
type When = (order: ReturnType<typeof factsOf>) => unknown
type Rule = [text: string, action: Action, when: When]

/**
 * An undefined `isShowDeliverButton` counts as no here, unlike in the delivery row of `BAR`.
 */
const ready: When = (o) => o.paid && !o.booking && o.isShowDeliverButton && !o.union
/**
 * Leaves out the union check on purpose of its users: `CARD` adds it, while `BAR` offers sending
 * again in such shops too.
 */
const sent: When = (o) => o.shipped && o.physical && !o.pickup

const TRACK: Rule = ['查看物流', 'track', (o) => (o.shipped || o.orderState === state.COMPLETED) && !o.booking]
/**
 * The `virtual` flag keeps these two apart, so a pick-up order never shows both.
 */
const HAND_OVER: Rule[] = [
  ['发货', 'deliver', (o) => ready(o) && o.pickup && o.virtual],
  ['确认核销', 'deliver', (o) => ready(o) && o.pickup && !o.virtual],
]
/**
 * `useState` moves a paid booking on: 1 offers cancelling and accepting, 2 offers verifying.
 */
const BOOKING: Rule[] = [
  ['取消订单', 'cancel', (o) => o.paid && o.booking && o.useState === 1],
  ['确认订单', 'accept', (o) => o.paid && o.booking && o.useState === 1],
  ['确认核销', 'verify', (o) => o.paid && o.booking && o.useState === 2],
]

/**
 * Copying an address and sending overlap without being equal: a virtual pick-up order can be
 * copied, and so can a paid virtual one with `useState` 2.
 */
const CARD: Rule[] = [
  [
    '复制收货地址',
    'copy',
    (o) => (sent(o) && !o.union) || (ready(o) && (!o.pickup || o.virtual)) || (o.paid && o.virtual && o.useState === 2),
  ],
  ['重新发货', 'deliver', (o) => sent(o) && !o.union],
  TRACK,
  ['发货', 'deliver', (o) => ready(o) && !o.pickup],
  ...HAND_OVER,
  ...BOOKING,
]

/**
 * Delivery on the page needs an unlocked physical order but does not look at the shop type.
 */
const BAR: Rule[] = [
  ['联系用户', 'chatBuyer', () => true],
  ['联系平台', 'chatPlatform', () => true],
  ['重新发货', 'deliver', sent],
  ['发货', 'deliver', (o) => o.paid && o.physical && !o.pickup && o.lockState === 0 && (o.isShowDeliverButton ?? true)],
  ...HAND_OVER,
  TRACK,
  ...BOOKING,
]

const offered = (rules: Rule[]) => (order: OrderHead, webStoreType: number) => {
  const facts = factsOf(order, webStoreType)
  return rules.filter(([, , when]) => when(facts)).map(([text, action]) => ({ text, action }))
}

export const cardButtons = offered(CARD)
export const barButtons = offered(BAR)

/** Whether a button is highlighted: tracking for a shipped order, delivery for any other. */
export const isLoud = (action: Action, { orderState }: OrderHead) =>
  action === (orderState === state.SHIPPED ? 'track' : 'deliver')

/**
 * The shop type is fixed at 1 because no booking rule reads `union`.
 */
export const offers = (order: OrderHead, wanted: BookingAction) =>
  BOOKING.some(([, action, when]) => action === wanted && when(factsOf(order, 1)))

/** Returns the number of pieces. Goods that are paid by amount at the shop count as one. */
export const piecesOf = (line: OrderProduct) => (line.isVirtualGoods === kind.AT_SHOP ? 1 : Number(line.productNum))
