// @vitest-environment node
import { expect, test } from 'vitest'
import type { SellerOrder } from '@/api/business/seller/orderInfo'
import { submit } from '../../../areas/checkout/submit'
import { productOf, storeOf } from '../../../areas/goods/find'
import { first } from '../../../areas/order/seed'
import { SHOP } from '../../../areas/seller/home/seed'
import { freightCents } from '../../../areas/seller/logistics/freight'
import { reportStatus } from '../../../areas/seller/orders/deliver'
import type { Call } from '../../../core'
import { makeWorld } from '../../../market'
import { routes } from '../../../routes'

/**
 * Builds a fresh world for each test, so changes made by one test do not reach another. The orders
 * list is taken at the start and does not include orders submitted later; those must be read from
 * world.orders.
 */
function desk(state = '') {
  const world = makeWorld(state)
  // Calls the route's handler directly with a partial call. The cast hides what is left out, so a
  // handler that needs more, such as guest(), fails here until it is added.
  const ask = (route: string, data: object, storeId = SHOP) =>
    routes.get(route)!({ world, data, knobs: {}, seller: () => storeOf(world, storeId) } as Call)
  return { world, ask, orders: world.orders.filter(({ storeId }) => storeId === SHOP) }
}
/**
 * Matches a thrown object by its msg alone and ignores its other fields.
 */
const refusal = (msg: string) => expect.objectContaining({ msg })

test('only the shop itself can cancel its booking, and the refund is paid once', () => {
  const { world, ask, orders } = desk()
  const order = orders.find((one) => one.isVirtualGoods === 5 && one.orderState === 20 && !one.confirmed)!
  // Paying from the balance makes the refund land in the member's balance, where the test can
  // measure it.
  world.payments.find(({ paySn }) => paySn === order.paySn)!.payMethod = 'balance'
  const buyer = world.members.find(({ memberId }) => memberId === order.memberId)!
  // Copies the number before the cancel, because buyer is the live record that the refund changes.
  const { balance } = buyer
  const cancel = (storeId?: number) =>
    ask('POST v3/business/seller/mobile/orderInfo/cancel', { orderSn: order.orderSn, cancelReason: '满房' }, storeId)
  // The foreign shop tries first, while the booking can still be cancelled, so the refusal comes
  // from ownership and not from the order's state.
  expect(() => cancel(102)).toThrow(refusal('记录不存在'))
  cancel()
  // Called without an argument, cancel falls back to SHOP, so this is the same shop trying a
  // second time.
  expect(cancel).toThrow(refusal('订单状态已变化，请刷新后再试'))
  // The exact sum shows both that the refund arrived and that the refused attempts added nothing.
  expect(buyer.balance).toBe(balance + order.actualPayment)
})

test.each([
  [22, 30],
  [45, 20],
])('confirming a courier’s delivery in status %i puts the order into state %i', (status, orderState) => {
  const { ask, orders } = desk()
  // Needs an order that already has courier reports, as reportStatus is applied to an existing
  // delivery.
  const order = orders.find(({ delivery }) => delivery?.reports)!
  reportStatus(order, status)
  const confirm = { logisticsOrderNo: order.delivery!.expressNumber }
  ask('POST v3/travel/seller/mobile/freightOrder/confirm', confirm)
  expect(order.orderState).toBe(orderState)
  // Repeats the same request, so a delivery can be confirmed only once.
  expect(() => ask('POST v3/travel/seller/mobile/freightOrder/confirm', confirm)).toThrow()
})

test('a seller sees the full price of an order whose deposit is not paid yet', () => {
  const { world, ask } = desk()
  const wish = { productId: first(world, '大樱桃'), number: 2, userDeliveryType: 1, addressId: 201 }
  submit({ world, data: wish }, world.members[0])
  const { orderSn, storeId, actualPayment } = world.orders.at(-1)!
  // Asks as the shop that owns the new order, which need not be SHOP.
  const { goodsAmount, orderAmount } = ask(
    'GET v3/business/seller/mobile/orderInfo/detail',
    { orderSn },
    storeId,
  ) as SellerOrder
  // Only the deposit of 20 is due now, yet the seller's orderAmount must equal the whole
  // goodsAmount.
  expect([actualPayment, orderAmount]).toEqual([20, goodsAmount])
})

test('a union shop (对口帮扶馆) cannot ship orders', () => {
  const { ask, orders } = desk('union-desk')
  // Uses an order in state 20, so that the shop's kind is the reason for the refusal.
  const sent = { orderSn: orders.find((one) => one.orderState === 20)!.orderSn, logisticStyle: 'no_need_logistics' }
  expect(() => ask('POST v3/business/seller/mobile/logistics/deliver', sent)).toThrow(refusal('联盟网店不能发货'))
})

test('freight rises with the number of pieces, and is free from the number that the template sets', () => {
  const { world } = desk()
  const jar = productOf(world, first(world, '巢蜜'))!
  // Amounts are in cents: one piece costs 800, three cost 1200 rather than three times as much,
  // and six travel free.
  expect([1, 3, 6].map((number) => freightCents(world, [{ ...jar, number }]))).toEqual([800, 1200, 0])
})
