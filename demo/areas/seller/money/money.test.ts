// @vitest-environment node
import { expect, test } from 'vitest'
import { makeWorld } from '../../../market'
import { receiveOrder } from '../../order/orders'
import { SHOP } from '../home/seed'
import { balanceCents } from './amounts'
import { ledgerOf, stateOf } from './bills'
import { depositoryOf } from './depository'
import { auditWithdrawal, withdraw } from './flows'

test('a received order is on exactly one bill, which the shop cannot confirm yet', () => {
  const world = makeWorld('')
  const order = world.orders.find(({ storeId, orderState }) => storeId === SHOP && orderState === 30)!
  receiveOrder(world, order)
  // `receiveOrder` bills the order through `order-received`, and `seededLedger` collects received
  // orders too, so a duplicate would show up here.
  const bills = ledgerOf(world, SHOP).bills.filter(({ orders }) =>
    orders.some(({ orderSn }) => orderSn === order.orderSn),
  )
  // The single expected state also checks the count: no bill, or two of them, would fail.
  expect(bills.map((bill) => stateOf(world, bill))).toEqual([10])
})

test('the money of a requested withdrawal is unavailable until the withdrawal is refused', () => {
  const world = makeWorld('')
  const [ledger, depository] = [ledgerOf(world, SHOP), depositoryOf(world, SHOP)]
  // Copied before any withdrawal, because the later checks compare with the starting balance.
  const { free } = ledger
  const take = (amount: number) => () => withdraw(world, ledger, depository, amount)
  const refusal = (msg: string) => expect.objectContaining({ msg })
  expect(take(5000)).toThrow(refusal('请先进行提现授权申请'))
  depository.authStatus = 1
  expect(take(free + 1)).toThrow(refusal('剩余可提现金额不足'))
  // The minimum fee of 1 yuan uses up all 100 cents, so nothing would arrive.
  expect(take(100)).toThrow(refusal('提现金额须大于手续费'))
  take(5000)()
  // Held money has left `free` but still belongs to the total.
  expect([ledger.free, balanceCents(ledger)]).toEqual([free - 5000, free])
  auditWithdrawal(ledger, '户名不符')
  expect([ledger.free, balanceCents(ledger)]).toEqual([free, free])
})
