import type * as calls from '@/api/business/front/afterSale'
import { ownOrder } from '../../../areas/order/own'
import { refuse, type Answers } from '../../../core'

export default {
  'GET v3/business/front/after/sale/apply/applyInfo': (call) => {
    if (![20, 30, 40].includes(ownOrder(call).orderState)) refuse(255, '当前订单不支持申请售后')
  },
} satisfies Answers<typeof calls>
