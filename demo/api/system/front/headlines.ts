import type * as calls from '@/api/system/front/headlines'
import { headlines } from '../../../areas/promotion/liveBlocks'
import { whole, type Answers } from '../../../core'

export default {
  'POST v3/system/front/headlines/getLevelHeadlinesIndex': (call) => whole(call, headlines),
} satisfies Answers<typeof calls>
