/*
 * Answers the points mall's calls with its labels, a paged catalogue and an order count that is 0.
 */
import { paged, type Routes } from '../core'
import { pointsCatalogue, pointsLabels } from '../areas/points/points'

export default {
  'GET integral/mall/list': ({ world }) => ({ list: pointsLabels(world) }),
  // Nobody has bought with points yet.
  'GET integral/order/orderCount': ({ member }) => member() && 0,
  'GET integral/mall/recommendList': (call) => paged(call, pointsCatalogue(call.world)),
} satisfies Routes
