import type * as calls from '@/api/promotion/front/usual'
import { askedActivity } from '../../../areas/promotion/detail'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/usual/detail': (call) => {
    const { common, price, state } = askedActivity(call, 106)
    return { ...common, state, usualPrice: price }
  },
} satisfies Answers<typeof calls>
