import type * as calls from '@/api/promotion/front/cashback'
import { askedActivity } from '../../../areas/promotion/detail'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/cashback/productCashInfo': (call) => {
    const { activity, common } = askedActivity(call, 602)
    return { ...common, finalAmount: activity.finalAmount, spreaderAmount: activity.spreaderAmount }
  },
} satisfies Answers<typeof calls>
