/*
 * Stores the review of an order through `reviewOrder`. Passing `sharedOrder` sets how `change`
 * finds the order.
 */
import type * as calls from '@/api/business/front/orderComment'
import { reviewOrder } from '../../../areas/evaluation/reviews'
import { change, sharedOrder } from '../../../areas/order/own'
import type { Answers } from '../../../core'

export default {
  'POST v3/business/front/orderComment/addOrderComment': change(
    '评价成功！',
    (order, call) => reviewOrder(call, call.member(), order),
    sharedOrder,
  ),
} satisfies Answers<typeof calls>
