/*
 * Derives the day on which a shop's term ends and records the renewals that extend it. The end is
 * not stored on the shop: it is worked out at each call from the opening and the paid renewals, so
 * setting `paid` on a renewal is what moves it. A renewal joins `world.renewals` unpaid, and its
 * term is fixed only at payment, from the end reached by then.
 */
import type { RenewRecord } from '@/api/seller/seller/renew'
import { cents, refuse, yuan } from '../../../core'
import type { World } from '../../../world'
import type { Store } from '../../shop/records'
import { gradeOf, OPEN_YEARS } from '../settlement/lists'
import { profileOf } from '../settlement/profile'
import type { StoreProfile } from '../settlement/records'
import type { Renewal } from './records'

/**
 * Changes the year alone and drops the time: '2024-05-06 10:00:00' with 2 gives '2026-05-06'. 29
 * February is kept even if the new year has no such day.
 */
export const yearsAfter = (day: string, years: number) => `${Number(day.slice(0, 4)) + years}${day.slice(4, 10)}`

/** Returns the end of the term for which the shop was opened. */
export const signedUntil = ({ createTime }: Store, { applyYear }: StoreProfile) =>
  yearsAfter(createTime, Number(applyYear))

/**
 * Days written year first sort as text, so the last one is the latest. An unpaid renewal counts as
 * '', which sorts before every day and so cannot win.
 */
export function expiryOf(world: World, store: Store) {
  const bought = world.renewals.filter(({ storeId }) => storeId === store.storeId).map(({ paid }) => paid?.to ?? '')
  return [signedUntil(store, profileOf(world, store)), ...bought].sort().at(-1)!
}

export function payRenewal(world: World, store: Store, renewal: Renewal) {
  // Has to be read before `paid` is set, or the renewal would count its own term.
  const from = expiryOf(world, store)
  renewal.paid = { from, to: yearsAfter(from, renewal.duration) }
}

export function renew(world: World, store: Store, gradeId: number, duration: number) {
  const { storeId } = store
  const grade = gradeOf(gradeId) ?? refuse(255, '请选择网店等级')
  if (!OPEN_YEARS.includes(duration)) refuse(255, '请选择续签时长')
  // Asking again for the same grade and duration returns the unpaid renewal instead of adding
  // another.
  const pending = world.renewals.find(
    (one) => one.storeId === storeId && !one.paid && one.gradeId === gradeId && one.duration === duration,
  )
  const renewal = pending ?? { renewId: world.newId(), storeId, gradeId, duration }
  if (!pending) world.renewals.unshift(renewal)
  // A free grade has nothing to pay, so its term is fixed at once.
  if (!grade.price) payRenewal(world, store, renewal)
  return renewal
}

/**
 * The total is computed in cents, to keep fractions of a yuan exact. The payment method appears
 * only if money was due.
 */
export function renewalRow({ renewId, gradeId, duration, paid }: Renewal): RenewRecord {
  const { gradeName, price } = gradeOf(gradeId)!
  return {
    renewId,
    gradeId,
    gradeName,
    price,
    duration,
    payAmount: yuan(cents(price) * duration),
    endTime: paid ? `${paid.from} ~ ${paid.to}` : '生效后计算',
    stateValue: paid ? '已付款' : '待付款',
    ...(paid && price > 0 && { paymentCode: 'WXPAY', paymentName: '微信支付' }),
  }
}
