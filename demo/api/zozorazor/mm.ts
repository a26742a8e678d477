/*
 * Answers the `v3/zozorazor/mm/api` calls of matchmakers: their qualification, the pool of
 * demands, quotes, meetings, orders and packages. The qualification routes work through
 * `ownMatchmaker` and `change`, while the others first go through `qualified`, directly or by way
 * of `servedDeal` and `scopeOf`. Deals and packages use the same functions as the members' routes,
 * with the matchmaker's id or scope passed in.
 */
import type * as calls from '@/api/zozorazor/mm'
import { overviewOf, poolOf, quoteContext, servedBy, submitQuote } from '../../areas/matchmaking/deals/matchmakers'
import { arrange } from '../../areas/matchmaking/deals/meetings'
import { dealAmong, orderDetail } from '../../areas/matchmaking/deals/orders'
import * as packs from '../../areas/matchmaking/deals/packages'
import {
  change,
  letterOf,
  ownMatchmaker,
  qualificationOf,
  qualified,
  signPromise,
  submitQualification,
  takePractice,
} from '../../areas/matchmaking/deals/qualification'
import { paged, refuse, sameId, whole, type Answers, type Call } from '../../core'

/**
 * The order is searched only among the deals this matchmaker serves, so an order id from the
 * request cannot reach a deal outside that list.
 */
const servedDeal = (call: Call) => dealAmong(servedBy(call.world, qualified(call).mmId), call.data.orderId)

/** Returns the `Scope` of packages for matchmakers (红娘). Refuses members who are not qualified. */
function scopeOf(call: Call) {
  qualified(call)
  // `as const` keeps the literal type 2; plain `number` would be too wide for a parameter that
  // takes fixed scopes.
  return 2 as const
}

/**
 * Arguments are evaluated before a call, so `scopeOf(call)` can refuse before any package function
 * starts. In the upload route, a missing `fileKey` refuses before the assignment, and the previous
 * letter stays in place. The remove route deletes the letter only if the given id is that of the
 * current one.
 */
export default {
  'GET v3/zozorazor/mm/api/home/overview': (call) => overviewOf(call.world, qualified(call)),

  'GET v3/zozorazor/mm/api/qualification': (call) => qualificationOf(call.world, ownMatchmaker(call)),
  'POST v3/zozorazor/mm/api/qualification/save': (call) => change(call, (own) => takePractice(own, call.data)),
  'POST v3/zozorazor/mm/api/qualification/promise/sign': (call) =>
    change(call, (own) => signPromise(own, call.data.promiseType)),
  'POST v3/zozorazor/mm/api/qualification/upload': (call) =>
    change(call, (own) => (own.letter = letterOf(call.world.newId(), call.data.fileKey || refuse(255, '缺少文件')))),
  'POST v3/zozorazor/mm/api/qualification/remove': (call) =>
    change(call, (own) =>
      sameId(own.letter?.qualId, call.data.qualId) ? delete own.letter : refuse(255, '该材料不能删除'),
    ),
  'POST v3/zozorazor/mm/api/qualification/submit': (call) => change(call, (own) => submitQualification(own, call.data)),

  'GET v3/zozorazor/mm/api/demand/pool': (call) =>
    paged(call, poolOf(call.world, qualified(call), Number(call.data.sortBy))),
  'GET v3/zozorazor/mm/api/quote/detail': (call) => quoteContext(call.world, qualified(call), call.data.itemId),
  'POST v3/zozorazor/mm/api/quote/submit': (call) => submitQuote(call.world, qualified(call), call.data),
  'POST v3/zozorazor/mm/api/meet/appoint': (call) => void arrange(call.world, servedDeal(call), call.data),
  'GET v3/zozorazor/mm/api/order/detail': (call) => orderDetail(call.world, servedDeal(call), qualified(call).mmId),

  'GET v3/zozorazor/mm/api/member/rights': (call) => whole(call, packs.rightsOf(call, scopeOf(call))),
  'POST v3/zozorazor/mm/api/member/order/create': (call) => packs.orderPackage(call, scopeOf(call)),
  'GET v3/zozorazor/mm/api/member/order/mine': (call) => paged(call, packs.orderRows(call, scopeOf(call))),
  'POST v3/zozorazor/mm/api/member/order/pay': (call) => packs.payPackage(call, scopeOf(call)),
  'GET v3/zozorazor/mm/api/member/order/pay/status': (call) => packs.payStatus(call, scopeOf(call)),
  'POST v3/zozorazor/mm/api/member/refund/apply': (call) => packs.applyPackageRefund(call, scopeOf(call)),
} satisfies Answers<typeof calls>
