/*
 * Follows one job from payment to settlement and checks that each cent held ends up paid out,
 * repaid or kept as a fee. Time passes only through the dates given to `catchUp`.
 */
import { expect, test } from 'vitest'
import { cents, DAY } from '../../core'
import { makeWorld } from '../../market'
import { memberOf } from '../account/find'
import { OWNER } from '../account/seed'
import { askRefund, pay, publish, takeOffShelf } from './jobs'
import { apply, cancelOrder, catchUp, complete, hire } from './orders'
import { ENTERPRISE, jobBody, WORKER } from './seed'

test('the whole payment of a job is paid out, refunded or kept as fees, and the balances agree', () => {
  const world = makeWorld()
  const later = (days: number) => Date.now() + days * DAY
  const job = publish(world, ENTERPRISE.memberId, {
    ...jobBody('挖笋', later(2), 3, 'one'),
    unitPrice: 3.33,
    quantity: 10.5,
  })
  // Adds up the wallet changes that mention the job or the kept order, in cents, with state 1 as
  // income. It reads `kept`, so it may only be called after the hiring below.
  const moved = (memberId: number) =>
    world.balanceLogs
      .filter(
        (log) => log.memberId === memberId && [job.jobNo, kept.orderNo].some((no) => log.description.includes(no)),
      )
      .reduce((sum, log) => sum + cents(log.changeValue) * (log.state === 1 ? 1 : -1), 0)

  pay(world, job)
  const balance = memberOf(world, ENTERPRISE.memberId).balance
  // A second payment must fail and leave the balance alone.
  expect(() => pay(world, job)).toThrow()
  expect(memberOf(world, ENTERPRISE.memberId).balance).toBe(balance)

  const [kept, dropped] = [WORKER.memberId, OWNER].map((worker) => hire(world, apply(world, job, worker)))
  cancelOrder(world, dropped, '有事')
  takeOffShelf(world, job, '')
  askRefund(world, job)
  // Four days on, the refund is due and the kept order has reached status 3, which `complete`
  // requires.
  catchUp(world, later(4))
  expect(job.escrow.held).toBe(cents(kept.payableAmount))

  complete(world, kept, 'employee')
  complete(world, kept, 'employer')
  // Passes the seven days that settlement waits after both confirmations.
  catchUp(world, later(12))
  const { held, paidOut, repaid, fees } = job.escrow
  expect([held, paidOut + repaid + fees]).toEqual([0, cents(job.actualPayAmount!)])
  // 333 cents times 10.5 is 3496.5, rounded to 3497 per worker. Refunds cancel out, so the
  // employer is down by wages and fees.
  expect([moved(WORKER.memberId), moved(ENTERPRISE.memberId)]).toEqual([3497, -paidOut - fees])
})
