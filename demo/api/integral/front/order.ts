import type * as calls from '@/api/integral/front/order'
import type { Answers } from '../../../core'

export default {
  // Nobody has bought with points yet.
  'GET v3/integral/front/integral/order/orderCount': ({ member }) => member() && 0,
} satisfies Answers<typeof calls>
